/*
 * Draws one message of a room's chat with avatar, sender line, content and, where resending is
 * possible, a mark for unsent messages. The room message is first turned into a `UiMsg`, the form
 * that the content view, the gallery and the copy menu work with. The sender comes from the store
 * through `senderVm`, while an effect asks for that user to be fetched, so the row can start
 * without a name and gain it later.
 */
import { memo, useEffect, useMemo } from "react";
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { UserFetchAction } from "~/actions/records";
import { translate } from "~/base/text";
import { sameValue } from "~/base/value";
import { AvatarImage } from "~/common/AvatarImage";
import { copyText } from "~/common/copy_text";
import { iconPopupMenuCopy } from "~/common/icons";
import { ChatContentMessageContent } from "~/common/msg_render/ChatContentMessageContent";
import { RenderOptions } from "~/common/msg_render/render_options";
import { scaledSize } from "~/common/scale";
import { useUserCard } from "~/common/UserCardTap";
import { type Point, useLongPress } from "~/common/useLongPress";
import { useStoreSelector } from "~/common/useStoreSelector";
import * as dto from "~/dto";
import { uiMsgFromRoomMsg } from "~/store/calls/room_chat";
import { roleOf } from "~/store/calls/room_roles";
import { shownUserName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import { getSettings } from "~/store/me/settings";
import { copiedMediaGallery } from "~/store/media/image_preview";
import { msgCopyText } from "~/store/messages/msg_text";
import type { MeetingMsg, UiMsg, VamuxContext } from "~/store/records";
import { currentState, emit } from "~/store/store";
import { RoomRoleBadge } from "~/widgets/lm_tag_badges/RoomRoleBadge";
import { MsgRow } from "~/widgets/msg_row/MsgRow";
import { MsgSenderLine } from "~/widgets/msg_row/MsgSenderLine";
import { isUnsent, MsgSendingMark } from "~/widgets/msg_row/MsgSendingMark";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import styles from "./MeetingMsgItem.module.css";

interface MeetingMsgItemProps {
  readonly msgKey: string;
  readonly msg: MeetingMsg;
  /** Says who keeps order in it. */
  readonly rtcRoomBase: dto.RtcRoomBase;
  /** For the chat of an open room. */
  readonly onResend?: (msgKey: string) => void;
}

/** A message of a room's chat, whether the room is open or past. */
export const MeetingMsgItem = memo(function MeetingMsgItem(props: MeetingMsgItemProps) {
  const { msgKey, msg, rtcRoomBase, onResend } = props;
  const { rtcRoomSenderId: senderId, rtcRoomMsgStatus: status } = msg;
  // When the selector gives nothing, the empty object lets the row still draw, with an empty name
  // and not mirrored.
  const {
    sender,
    name = "",
    isAwaited,
    profileId,
    isMine,
    isMirrored = false,
  } = useStoreSelector((state) => senderVm(state, senderId), [senderId]) ?? {};
  // Runs on mounting and when the sender changes, not at every render, so redrawing the row does
  // not ask for the user again.
  useEffect(() => emit(new UserFetchAction({ userIds: [senderId] })), [senderId]);
  // Keeps the same object until the message or its key changes, so that other redraws do not
  // convert the message again.
  const uiMsg = useMemo(() => uiMsgFromRoomMsg(msg, msgKey), [msg, msgKey]);
  // `openGallery` stands outside the component and never changes, so it need not be among the
  // dependencies. Only another profile or another answer to `isMine` makes new options.
  const options = useMemo(
    () => new RenderOptions({ profileId, isSentByMyself: isMine, onClickImage: openGallery }),
    [profileId, isMine],
  );
  const press = useLongPress((at) => menuShow(at, uiMsg));
  const role = roleOf(rtcRoomBase, senderId);
  return (
    <div className={styles.item}>
      <MsgRow
        isMirrored={isMirrored}
        avatar={
          <AvatarImage
            whose="user"
            image={sender?.userAvatar}
            isAwaited={isAwaited}
            size={scaledSize(40)}
            radius={4}
            label={name}
            onTap={useUserCard(senderId)}
          />
        }
        sender={
          <MsgSenderLine
            name={name}
            sender={sender}
            badges={role && <RoomRoleBadge role={role} place="chat" />}
          />
        }
      >
        <div {...press}>
          <ChatContentMessageContent msg={uiMsg} options={options} />
        </div>
        <div className={styles.mark}>
          {onResend && isUnsent(status) && (
            <MsgSendingMark status={status} onResend={() => onResend(msgKey)} />
          )}
        </div>
      </MsgRow>
    </div>
  );
}, sameValue);

function senderVm(state: VamuxContext, senderId: string) {
  const user = getUser(state, senderId);
  const isMine = senderId === state.profile.userId;
  // The sender is awaited only while the answer is open. A user who is not in the store yet is
  // awaited, one with a `userBase` is not, and neither is one marked `isMissing`, who would
  // otherwise seem to be loading forever. Mirroring needs both an own message and the
  // `messageAlignRight` setting, so messages of others stay on their usual side.
  return {
    sender: user?.userBase,
    name: shownUserName(user),
    isAwaited: !user?.userBase && !user?.isMissing,
    profileId: state.profile.userId,
    isMine,
    isMirrored: isMine && getSettings(state).messageAlignRight,
  };
}

function openGallery(msg: UiMsg, offset: number): void {
  // The list holds just the tapped message, so no other message of the chat is handed to the
  // gallery. `offset` is passed on as it came from the content view.
  emit(new MediaGalleryOpenAction(copiedMediaGallery([msg], msg.msgId, offset)));
}

/** Only texts have something to copy. */
async function menuShow(at: Point, msg: UiMsg): Promise<void> {
  if (msg.msgBase?.msgType !== dto.MsgType.TEXT) return;
  const label = translate("common.copy", "复制");
  // The state is read when the member taps the entry and not when the menu opens, so the copied
  // text goes by what the store holds at that moment.
  const onTap = () => void copyText(msgCopyText(currentState(), msg));
  await popupMenuShow(at, [{ label, icon: iconPopupMenuCopy, onTap }]);
}
