/*
 * Shows one history item in full and asks for the records it draws from. The item gives the room's
 * id and a room to begin with; the room gives the ids of the chat and the creator, and each id
 * drives a fetch of its own. The selectors read the same records from the store, so a change there
 * redraws the page. Whether the room counts as a call decides between the other person with
 * contact actions at the top and the creator's row further down.
 */
import { useEffect } from "react";
import { ChatBatchFetchAction, RtcRoomFetchAction, UserFetchAction } from "~/actions/records";
import { meetingNumberText } from "~/base/meeting_number";
import { plainName } from "~/base/plain_name";
import { formatDuration } from "~/base/time_format";
import { AvatarImage } from "~/common/AvatarImage";
import { LiveTimeText } from "~/common/LiveTimeText";
import { openUserCard, UserCardTap } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { RtcChatHistoryPanel } from "~/pages/home/rtc/rtc_chat_history/RtcChatHistoryPanel";
import { isMeeting } from "~/store/calls/room_kind";
import type { RtcHistoryItem } from "~/store/calls/rtc_history";
import { shownUserName } from "~/store/entries/display_name";
import { getChat, getUser, privateChatPeerId, rtcRoomBaseOf } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { ContactActions } from "~/widgets/call/ContactActions";
import { AvatarCell } from "~/widgets/cell/AvatarCell";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./RtcHistoryDetailPage.module.css";

/** A past call, with the ways to reach the other one again, or a past meeting. */
export function RtcHistoryDetailPage({ item }: { item: RtcHistoryItem }) {
  const { t } = useTranslation("pages.home.rtc.rtc_history_detail");
  const { rtcRoomId, absence } = item;
  // The item's own room stands in while the store has none, so the ids and times taken from `room`
  // below need no check.
  const room = useStoreSelector((state) => rtcRoomBaseOf(state, item), [item]) ?? item.rtcRoomBase;
  const { rtcRoomCreatedAt, rtcRoomEndedAt, chatId, rtcRoomCreateUserId } = room;
  /** Whoever was called into the talk of two others doesn't know their chat. */
  const isStranger = useStoreSelector((state) => getChat(state, chatId)?.isMissing, [chatId]);
  // While the chat isn't in the store, `isMissing` is undefined and a room that is no meeting
  // counts as a call. Once the chat is marked missing, the page changes over: `OtherOne` goes, the
  // creator's row comes, and the time is labelled as a meeting's.
  const isCall = !isMeeting(room) && !isStranger;
  const numberText = meetingNumberText(room.rtcRoomNumberId);
  const creator = useStoreSelector(
    (state) => getUser(state, rtcRoomCreateUserId)?.userBase,
    [rtcRoomCreateUserId],
  );
  // Depends on the id alone: with `room` as a dependency, an answer that replaces the room could
  // start the next request. React takes whatever `emit` returns as the effect's cleanup, so that
  // must stay a function or nothing.
  useEffect(
    () => emit(new RtcRoomFetchAction({ rtcRoomIds: [rtcRoomId], force: true })),
    [rtcRoomId],
  );
  // Asks for the chat whose `isMissing` is read above, and again if the store's room names another
  // chat than the item's did.
  useEffect(() => emit(new ChatBatchFetchAction({ chatIds: [chatId] })), [chatId]);
  // Runs for calls too, though their layout doesn't show the creator: a hook can't stand behind a
  // condition, and a call may still turn out to be a stranger's.
  useEffect(
    () => emit(new UserFetchAction({ userIds: [rtcRoomCreateUserId] })),
    [rtcRoomCreateUserId],
  );

  // End and duration need an end above `0n`; without that check a room with no end would get a
  // duration counted up to zero. Of the values of `absence`, only "missed" has its own text, and
  // every other one that is set reads as declined.
  return (
    <PageNavBar title={t("title", "会议详情")} safeArea>
      {isCall && <OtherOne chatId={chatId} />}
      <CellGroup>
        <ListCell
          title={t("meeting_name", "会议名称")}
          value={plainName(room.rtcRoomName)}
          valueMaxLines={3}
          valueSelectable
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          title={isCall ? t("call_time", "呼叫时间") : t("meeting_time", "会议时间")}
          value={<LiveTimeText timestamp={rtcRoomCreatedAt} dateOnly withTime />}
          valueWhole
        />
        {rtcRoomEndedAt > 0n && (
          <>
            <ListCell
              title={t("meeting_end_time", "结束时间")}
              value={<LiveTimeText timestamp={rtcRoomEndedAt} dateOnly withTime />}
              valueWhole
            />
            <ListCell
              title={t("meeting_duration", "持续时长")}
              value={formatDuration(rtcRoomCreatedAt, rtcRoomEndedAt)}
            />
          </>
        )}
      </CellGroup>
      <CellGroup>
        <ListCell title={t("meeting_id", "会议号")} value={numberText} valueWhole valueSelectable />
        {!isCall && (
          <AvatarCell
            title={t("rtc_room_create_user", "发起者")}
            avatar={creator?.userAvatar}
            fallback={<AvatarImage whose="user" size={54} radius={4} />}
            showArrow={false}
            onTap={() => openUserCard(rtcRoomCreateUserId)}
          />
        )}
        {absence && (
          <ListCell
            title={
              <span className={styles.absent}>
                {absence === "missed" ? t("call_missed", "您未接通") : t("call_reject", "您已拒绝")}
              </span>
            }
          />
        )}
      </CellGroup>
      <RtcChatHistoryPanel rtcRoomId={rtcRoomId} rtcRoomBase={room} />
    </PageNavBar>
  );
}

/** With whom I talked in a private chat. */
function OtherOne({ chatId }: { chatId: string }) {
  const { userId, name, avatar } =
    useStoreSelector((state) => otherOneVm(state, chatId), [chatId]) ?? {};
  // The peer's id comes from the chat, which may arrive after the first render; the effect then
  // runs again with the real id.
  useEffect(() => emit(new UserFetchAction({ userIds: [userId ?? ""] })), [userId]);
  return (
    <>
      <header className={styles.person}>
        <UserCardTap userId={userId}>
          <AvatarImage whose="user" image={avatar} size={54} radius={4} alt={name} />
        </UserCardTap>
        <h2 className={styles.name}>{name}</h2>
      </header>
      <ContactActions userId={userId ?? ""} />
    </>
  );
}

/**
 * Goes from the chat to its peer and on to the user within one selector, so a change to either
 * record reaches the header. The user may not be loaded yet, hence the optional chain to the
 * avatar.
 */
function otherOneVm(state: VamuxContext, chatId: string) {
  const userId = privateChatPeerId(state, getChat(state, chatId));
  const user = getUser(state, userId);
  return { userId, name: shownUserName(user), avatar: user?.userBase?.userAvatar };
}
