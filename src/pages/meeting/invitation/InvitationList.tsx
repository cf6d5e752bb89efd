import { useStoreSelector } from "~/common/useStoreSelector";
import styles from "./InvitationList.module.css";
import { MeetingInvitationCard } from "./MeetingInvitationCard";

/** Who waits for an answer, the first to have come on top. */
export function InvitationList() {
  const invitations = useStoreSelector(({ uiGlobal }) => uiGlobal.rtcRoomInvitationList);
  return (
    <div className={styles.list}>
      {invitations?.map((invitation) => (
        <MeetingInvitationCard key={invitation.invitationMsgId} invitation={invitation} />
      ))}
    </div>
  );
}
