/*
 * Draws the card of a call or meeting: a head with icon, name and duration, then the number, the
 * first members, and a join button or a closing status. The room's state comes in as a prop, while
 * its members are read from the store by the card's room id. Tapping the card and pressing the
 * button share one join action, which exists only while the room is open and the options have a
 * handler for it.
 */
import { useId } from "react";
import { meetingNumberText } from "~/base/meeting_number";
import { plainName } from "~/base/plain_name";
import { AvatarImage } from "~/common/AvatarImage";
import { iconExclamationCircle, iconUserGroup } from "~/common/icons";
import { LiveDurationText } from "~/common/LiveDurationText";
import { LmIcon } from "~/common/LmIcon";
import { MsgCard } from "~/common/msg_render/MsgCard";
import type { MsgRendererProps } from "~/common/msg_render/render_options";
import { rtcRoomIcon } from "~/common/rtc_room_icon";
import { scaledFontSize } from "~/common/scale";
import { TextLines } from "~/common/TextLines";
import { UserCardTap } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { hasEnded, isOngoing } from "~/store/calls/room_kind";
import { userDisplayName } from "~/store/entries/display_name";
import { getRtcRoom, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import styles from "./RtcRoomCard.module.css";

/**
 * The most avatars in a row. With 7 members six are drawn and the total is written after them;
 * with 6 there is no total.
 */
const MOST_MEMBERS = 6;

interface RtcRoomCardProps extends MsgRendererProps {
  readonly card: dto.MsgRtcRoomCard;
  /** As it is now. */
  readonly room: dto.RtcRoomBase;
}

/** A room with its name, for how long it has been open, its number and who is in it. A tap joins it. */
export function RtcRoomCard({ card, room, msg, options }: RtcRoomCardProps) {
  const { t } = useTranslation("common.msg_render.rtc_room_card");
  // Falls back to no avatars and a count of 0 when the selector gives nothing.
  const { userIds = [], count = 0 } =
    useStoreSelector((state) => roomMembersVm(state, card.rtcRoomId), [card]) ?? {};
  const isOpen = isOngoing(room);
  const { onMeetingCard } = options;
  // Ties the card to its head through nameIds. useId gives each card its own id, so several in one
  // chat don't clash.
  const nameId = useId();
  // Undefined takes away the tap and the button together. An open room without a handler therefore
  // shows neither a button nor a status.
  const join = isOpen && onMeetingCard ? () => onMeetingCard(card) : undefined;
  // A closed room gets undefined for data-open, not false: React would write "false" into the
  // attribute, and a style that asks whether it is present would still match.
  const head = (
    <div id={nameId} className={styles.head} data-open={isOpen || undefined}>
      <div className={styles.signed}>
        <LmIcon icon={rtcRoomIcon(room)} size={scaledFontSize(15)} />
        <TextLines maxLines={2} className={styles.name}>
          {plainName(room.rtcRoomName)}
        </TextLines>
      </div>
      <span className={styles.duration}>
        <LiveDurationText beginMs={room.rtcRoomCreatedAt} endMs={room.rtcRoomEndedAt} />
      </span>
    </div>
  );
  // Spaces in the number become no-break spaces, so that its groups stay on one line. A room that
  // is neither open nor ended gets the error wording as its status.
  return (
    <MsgCard options={options} head={head} onTap={join} nameIds={nameId}>
      <div className={styles.number}>
        <LmIcon icon={iconExclamationCircle} size={scaledFontSize(15)} className={styles.sign} />
        {t("meeting_id", "会议号：{{id}}", {
          variables: { id: meetingNumberText(room.rtcRoomNumberId).replaceAll(" ", "\u00a0") },
        })}
      </div>
      <div className={styles.people}>
        <div className={styles.signed}>
          <LmIcon icon={iconUserGroup} size={scaledFontSize(15)} className={styles.sign} />
          <div className={styles.members}>
            {userIds.map((userId) => (
              <MemberAvatar key={userId} userId={userId} chatId={msg.msgBase?.chatId} />
            ))}
            {count > MOST_MEMBERS && (
              <span className={styles.count}>
                {t("member-count", "等 {{count}} 人", { count })}
              </span>
            )}
          </div>
        </div>
        {join && (
          <button type="button" className={styles.join} onClick={join}>
            {t("common.join", "加入")}
          </button>
        )}
        {!isOpen && (
          <span className={styles.status}>
            {hasEnded(room) ? t("status.end", "已结束") : t("status.error", "未知错误")}
          </span>
        )}
      </div>
    </MsgCard>
  );
}

/**
 * Each avatar selects its own user by id. Name and picture are undefined when the selector gives
 * nothing.
 */
function MemberAvatar({ userId, chatId }: { userId: string; chatId?: string }) {
  const { name, avatar } =
    useStoreSelector(
      (state) => {
        const user = getUser(state, userId);
        return { name: userDisplayName(user), avatar: user?.userBase?.userAvatar };
      },
      [userId],
    ) ?? {};
  return (
    <UserCardTap userId={userId} chatId={chatId}>
      <AvatarImage whose="user" image={avatar} size={scaledFontSize(24)} radius={4} alt={name} />
    </UserCardTap>
  );
}

/** Those who came first, and how many there are. */
function roomMembersVm(state: VamuxContext, rtcRoomId: string) {
  // A room that isn't in the store yields an empty list and a count of zero.
  const { rtcRoomMemberList = [], rtcRoomMemberCount = 0n } = getRtcRoom(state, rtcRoomId) ?? {};
  // The first map makes a new array, which matters because sort works in place and would otherwise
  // reorder the list held in the store. Join times are bigints, but a comparator must return a
  // number, hence the conversion of the difference.
  const userIds = rtcRoomMemberList
    .map(({ rtcRoomMemberBase }) => rtcRoomMemberBase)
    .sort((one, other) => Number(one.rtcRoomMemberJoinedAt - other.rtcRoomMemberJoinedAt))
    .map(({ userId }) => userId)
    .filter(Boolean);
  // Duplicates go before the cut, so six places hold six different people. A Set keeps the order
  // of first insertion: a, b, a gives a, b. The count is the room's own figure and isn't derived
  // from this list.
  return {
    userIds: [...new Set(userIds)].slice(0, MOST_MEMBERS), // some are there with two devices
    count: Number(rtcRoomMemberCount),
  };
}
