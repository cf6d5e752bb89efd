/*
 * Shows the messages of the open room with a footer for writing, or a refusal if chatting isn't
 * allowed. Everything is read from the store through chatVm; loading, resending and marking as
 * read go out as actions, whose results come back the same way. When the room ends, the page
 * closes itself but keeps drawing the last known chat until it is gone.
 */
import { useEffect, useMemo, useState } from "react";
import {
  OpenRoomMsgsLoadAction,
  RoomMsgResendAction,
  RoomMsgsReadAction,
} from "~/actions/calls/room_chat";
import { nav } from "~/base/nav";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isRoomChatAllowed } from "~/store/calls/room_roles";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { type MeetingMsgEntry, MeetingMsgList } from "~/widgets/meeting_msgs/MeetingMsgList";
import { useEntry, useIsPageInView } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./MeetingChat.module.css";
import { MeetingChatFooter } from "./MeetingChatFooter";

/** The chat of the open room, which floats above it. */
export function MeetingChat() {
  const { t } = useTranslation("pages.meeting.meeting_chat");
  const chat = useOpenChat();
  const { msgList, msgById, isWhole = false } = chat ?? {};
  // The order comes from msgList and the content from msgById. A key whose message isn't there is
  // dropped by returning an empty array to flatMap. The memo keeps the array the same until one of
  // the two changes.
  const entries = useMemo(
    () =>
      msgList?.toArray().flatMap(({ key }): MeetingMsgEntry | [] => {
        const msg = msgById?.get(key);
        return msg ? { key, msg } : [];
      }),
    [msgList, msgById],
  );
  // The messages themselves come into the state.
  const older = usePagedLoader(
    {
      load: isWhole ? undefined : (begin) => new OpenRoomMsgsLoadAction({ isMore: begin > 0n }),
      keyOf: () => "",
    },
    [isWhole],
  );

  return (
    <PageNavBar title={t("common.chat", "聊天")}>
      {/* biome-ignore lint/a11y: the keyboard also goes by itself */}
      <div className={styles.content} onClick={keyboardHide}>
        {chat && (
          <MeetingMsgList
            entries={entries?.length || chat.isBegun ? entries : undefined}
            older={older}
            rtcRoomBase={chat.rtcRoomBase}
            onResend={resend}
          />
        )}
      </div>
      {chat?.isAllowed ? (
        <MeetingChatFooter />
      ) : (
        <footer className={styles.refusal}>{t("only_host_can_chat", "仅主持人可以聊天")}</footer>
      )}
    </PageNavBar>
  );
}

/**
 * Defined outside the component, so the list gets the same function at each render.
 */
const resend = (key: string) => emit(new RoomMsgResendAction({ key }));

/**
 * Taking the focus from the input hides an on-screen keyboard. The check is needed because
 * activeElement may be null or an element without blur.
 */
function keyboardHide(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}

/** The page closes with its room, and shows until then what was there last. */
function useOpenChat() {
  const { id } = useEntry();
  const isInView = useIsPageInView();
  const open = useStoreSelector(chatVm);
  const [shown, show] = useState(open);
  // Set during rendering, so React repeats the render at once and an outdated chat isn't painted.
  // The comparison ends the repetition, which requires the selector to return the same object
  // while nothing has changed. An undefined open is skipped, and so the last chat remains in
  // shown.
  if (open && open !== shown) show(open);
  // Reduced to a boolean so that the closing effect runs when the room goes away and not at each
  // new message.
  const isOver = !open;
  useEffect(() => {
    if (isOver) nav.close(id);
  }, [isOver, id]);
  // Only a page in view marks messages as read. The effect depends on this boolean alone: it emits
  // when it turns true, and again only after it has been false in between.
  const isUnread = Boolean(open?.isUnread) && isInView;
  useEffect(() => {
    if (isUnread) emit(new RoomMsgsReadAction());
  }, [isUnread]);
  return shown;
}

/**
 * Picks from the meeting what the chat needs, and gives undefined without a meeting, which is what
 * closes the page.
 */
function chatVm({ uiMeetingPage }: VamuxContext) {
  const { meeting } = uiMeetingPage;
  if (!meeting) return undefined;
  // olderMsgsBefore has three cases: undefined means nothing was loaded yet, 0n that the beginning
  // is reached, and another value such as 40n that older messages remain. The page turns off its
  // loader in the second case.
  const { msgList, msgById, olderMsgsBefore, rtcRoomBase, unreadCount, mini } = meeting;
  return {
    msgList,
    msgById,
    rtcRoomBase,
    isBegun: olderMsgsBefore !== undefined,
    isWhole: olderMsgsBefore === 0n,
    isAllowed: isRoomChatAllowed(uiMeetingPage),
    /** Nobody sees the chat while the room fills the screen. */
    isUnread: mini && unreadCount > 0n,
  };
}
