/*
 * Fills the screen of the caller while a call is being set up. The partner's name and picture come
 * from the store by user id, the wording follows the kind of call, and the only control is the
 * button that cancels. It holds no state and doesn't close itself; the owner of the call object
 * decides how long it is shown.
 */
import { AvatarImage } from "~/common/AvatarImage";
import { useTranslation } from "~/common/useTranslation";
import { isVideoCall } from "~/store/calls/room_kind";
import type { UiRtcRoomCallingModal } from "~/store/records";
import styles from "./CallingPage.module.css";
import { HangUpButton } from "./HangUpButton";
import { PersonBackdrop } from "./PersonBackdrop";
import { useCallPartner } from "./useCallPartner";

/** What the caller sees for as long as it rings at the other one. */
export function CallingPage({ call }: { call: UiRtcRoomCallingModal }) {
  const { t } = useTranslation("pages.meeting.meeting_calling");
  // Also requests the user's record. Until a name is known it is empty: the avatar is marked as
  // awaited and data-known is left off the paragraph for the styles.
  const { name, avatar } = useCallPartner(call.userId);
  return (
    <div className={styles.page} role="dialog" aria-modal aria-label={name}>
      <PersonBackdrop avatar={avatar} />
      <div className={styles.column}>
        <AvatarImage whose="user" image={avatar} size={100} radius={4} isAwaited={!name} />
        <p className={styles.name} data-known={name ? true : undefined}>
          {name}
        </p>
        <p className={styles.state}>
          {isVideoCall(call)
            ? t("calling.camera", "正在发起视频通话")
            : t("calling.microphone", "正在发起语音通话")}
          <span className={styles.dots} aria-hidden>
            ....
          </span>
        </p>
        <HangUpButton />
      </div>
    </div>
  );
}
