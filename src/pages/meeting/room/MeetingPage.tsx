/*
 * Puts the open room together from the store and the list of participants. Participants become
 * tiles and the tiles yield the pinned one, which decides whether the picture fills the page and
 * whether a sharing banner stands below it. What the member taps goes out as actions to the store,
 * so the page keeps no state of its own. Until the meeting and its connection are both there, a
 * loading icon takes the place of the pictures.
 */
import { type MouseEvent, useEffect } from "react";
import { MeetingPanelSlideAction, MeetingShrinkAction } from "~/actions/calls/room_stage";
import { MediaConnectionState } from "~/api/rtc/media_room_state";
import { useIsSideways } from "~/common/frame";
import { iconShrink } from "~/common/icons";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { MeetingMiniChat } from "~/pages/meeting/chat/MeetingMiniChat";
import { meetingActiveParticipantCount } from "~/pages/meeting/common/participants";
import { useMeetingParticipants } from "~/pages/meeting/common/useMeetingParticipants";
import { meetingShare } from "~/pages/meeting/share/meeting_share";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { deviceInvitationsAsk } from "./device_invitations";
import { MeetingContent } from "./MeetingContent";
import { MeetingDurationLabel } from "./MeetingDurationLabel";
import { MeetingEndButton } from "./MeetingEndButton";
import { MeetingFooter } from "./MeetingFooter";
import styles from "./MeetingPage.module.css";
import { MeetingReconnectAlert } from "./MeetingReconnectAlert";
import { MeetingTopSlideBar } from "./MeetingTopSlideBar";
import { SharingBanner } from "./SharingBanner";
import { useMeetingTiles, usePinnedTile } from "./tiles";

/**
 * The open room. It fills whatever the call window gives it: the screen, or while `isShrunk` a small window
 * in which nothing takes taps. The same videos must stay mounted in both, or they flicker.
 */
export function MeetingPage({ isShrunk }: { isShrunk: boolean }) {
  const { t } = useTranslation("pages.meeting.widgets.header");
  const participants = useMeetingParticipants();
  const tiles = useMeetingTiles(participants);
  const pinned = usePinnedTile(tiles);
  const isThere = useStoreSelector(isRoomThere);
  // The empty list makes the asking start once when the page mounts. The function that it returns
  // is the effect's cleanup, so the asking stops when the page goes.
  useEffect(deviceInvitationsAsk, []);

  const count = meetingActiveParticipantCount(participants);
  // The hook comes first in the condition on purpose: behind `!isShrunk` it would be skipped in
  // some renders, and React needs the same hooks in each.
  const isSideways = useIsSideways() && !isShrunk;
  const barless = isShrunk || isSideways;
  // Sideways, a pinned shared screen fills the content but a pinned person doesn't. Shrunk, it is
  // filled whatever is pinned, or with nothing pinned.
  const isFilled = isShrunk || (isSideways && pinned?.id.isScreenShare);
  return (
    <div className={styles.page} data-barless={barless || undefined}>
      <PageNavBar
        title={t("title", "{{appName}}会议")}
        subtitle={<MeetingDurationLabel />}
        background="var(--lm-color-bg-6)"
        onTitleTap={isThere ? meetingShare : undefined}
        backButton={{
          icon: iconShrink,
          label: t("shrink", "缩小"),
          onTap: () => emit(new MeetingShrinkAction({ mini: true })),
        }}
        actionViews={<MeetingEndButton participantCount={count} />}
      >
        {/* biome-ignore lint/a11y: keys bring the bar by reaching it */}
        <div
          className={styles.content}
          data-filled={isFilled || undefined}
          onClick={isSideways ? panelSlide : undefined}
        >
          <div className={styles.pictures} aria-busy={!isThere}>
            {isThere ? (
              <MeetingContent tiles={tiles} pinned={pinned} isShrunk={isShrunk} />
            ) : (
              <LoadingIcon />
            )}
          </div>
          {!isShrunk && <MeetingMiniChat />}
        </div>
        {pinned?.id.isScreenShare && !isShrunk && <SharingBanner member={pinned.member} />}
        {!isShrunk && <MeetingReconnectAlert />}
        {isSideways && <MeetingTopSlideBar participantCount={count} />}
        <MeetingFooter participantCount={count} />
      </PageNavBar>
    </div>
  );
}

/**
 * Gets the taps that bubble up from the content while the phone is sideways. `closest` also finds
 * the button when the tap lands on an icon inside it, so pressing a button there doesn't move the
 * bar as well.
 */
function panelSlide({ target }: MouseEvent): void {
  const isButton = target instanceof Element && target.closest("button");
  if (!isButton) emit(new MeetingPanelSlideAction());
}

/** Also while the connection is being repaired. */
function isRoomThere({ uiMeetingPage: { livekitRoomState, meeting } }: VamuxContext): boolean {
  const { Connected, Reconnecting } = MediaConnectionState;
  const state = livekitRoomState?.connectionState;
  // Both are needed: a connection without a meeting still counts as not there, and so does a
  // meeting whose state is `Disconnected` or not yet known.
  return meeting !== undefined && (state === Connected || state === Reconnecting);
}
