import { useEffect } from "react";
import { MeetingShrinkAction } from "~/actions/calls/rtc_room";
import { MediaConnectionState } from "~/api/rtc/media_room_state";
import { IconButton } from "~/common/IconButton";
import { iconPhoneEndFill, iconShrink } from "~/common/icons";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { MeetingMiniChat } from "~/pages/meeting/chat/MeetingMiniChat";
import { meetingShare } from "~/pages/meeting/share/meeting_share";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { deviceInvitationsAsk } from "./device_invitations";
import { MeetingDurationLabel } from "./MeetingDurationLabel";
import { MeetingFooter } from "./MeetingFooter";
import { MeetingGridView } from "./MeetingGridView";
import styles from "./MeetingPage.module.css";
import { meetingLeaveAsk } from "./meeting_leave";
import { meetingActiveParticipantCount } from "./participants";
import { useMeetingParticipants } from "./useMeetingParticipants";

/**
 * The open room. It fills whatever the call window gives it: the screen, or while `isShrunk` a small window
 * in which nothing takes taps. The same videos must stay mounted in both, or they flicker.
 */
export function MeetingPage({ isShrunk }: { isShrunk: boolean }) {
  const { t } = useTranslation("pages.meeting.widgets.header");
  const participants = useMeetingParticipants();
  const joinedAt = useStoreSelector(myJoining) ?? 0;
  const isThere = useStoreSelector(isRoomThere);
  useEffect(deviceInvitationsAsk, []);

  const count = meetingActiveParticipantCount(participants);
  return (
    <div className={styles.page} data-shrunk={isShrunk || undefined}>
      <PageNavBar
        title={t("title", "{{appName}}会议")}
        subtitle={<MeetingDurationLabel joinedAt={joinedAt} />}
        background="var(--lm-color-bg-6)"
        onTitleTap={isThere ? meetingShare : undefined}
        backButton={{
          icon: iconShrink,
          label: t("shrink", "缩小"),
          onTap: () => emit(new MeetingShrinkAction({ mini: true })),
        }}
        actionViews={
          <IconButton
            className={styles.end}
            icon={iconPhoneEndFill}
            size={scaledFontSize(24)}
            label={t("hang_up", "挂断")}
            onTap={() => meetingLeaveAsk(count)}
          />
        }
      >
        <div className={styles.content}>
          {isThere ? (
            <MeetingGridView participants={participants} isShrunk={isShrunk} />
          ) : (
            <div className={styles.awaited} aria-busy>
              <LoadingIcon />
            </div>
          )}
          {!isShrunk && <MeetingMiniChat />}
        </div>
        <MeetingFooter participantCount={count} />
      </PageNavBar>
    </div>
  );
}

function myJoining({ uiMeetingPage }: VamuxContext): number {
  return Number(uiMeetingPage.meeting?.rtcRoomMember.rtcRoomMemberBase.rtcRoomMemberJoinedAt ?? 0);
}

/** Also while the connection is being repaired. */
function isRoomThere({ uiMeetingPage: { livekitRoomState, meeting } }: VamuxContext): boolean {
  const { Connected, Reconnecting } = MediaConnectionState;
  const state = livekitRoomState?.connectionState;
  return meeting !== undefined && (state === Connected || state === Reconnecting);
}
