/*
 * Builds the list that a long press on a message offers, and holds what each entry does.
 * messageMenu asks msgRights once, keeps the entries whose right is true and hands them back with
 * canReact, which the caller uses to offer reactions. Nothing happens until an entry's onTap runs:
 * it then emits an action to the store, or opens a page, a sheet or the image editor. Handlers
 * that need more of the state read it with currentState() at that moment, not from the state the
 * menu was built with.
 */
import { MsgFavoriteAction } from "~/actions/me/favorite";
import {
  EditingMsgUpdateAction,
  MsgSelectModeSetAction,
  SelectedMsgIdListSetAction,
} from "~/actions/messages/message_page";
import { MsgPinAction, MsgRecallAction } from "~/actions/messages/msg_change";
import { MsgResendAction } from "~/actions/messages/msg_send";
import { MsgStickerAddAction } from "~/actions/messages/sticker_create";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import { translator } from "~/base/text";
import { whileLoading } from "~/base/while_loading";
import {
  iconDelete,
  iconEdit,
  iconFontColors,
  iconPopupMenuAddSticker,
  iconPopupMenuChoose,
  iconPopupMenuCopy,
  iconPopupMenuFavorite,
  iconPopupMenuForward,
  iconPopupMenuPin,
  iconPopupMenuRecall,
  iconPopupMenuReply,
  iconPopupMenuResend,
  iconPopupMenuViewAudio,
} from "~/common/icons";
import { performAndTell } from "~/common/perform_and_tell";
import { msgsDelete } from "~/pages/chat/msgs_delete";
import { msgsForward } from "~/pages/chat/msgs_forward";
import { platform } from "~/platform";
import { msgTurnedTo } from "~/store/messages/msg_pending";
import { msgCopyText } from "~/store/messages/msg_text";
import type { UiMsg, VamuxContext } from "~/store/records";
import { UiMsgSelectMode } from "~/store/records/enums";
import { currentState, emit } from "~/store/store";
import { localFileGet } from "~/transfer";
import { imageEdit } from "~/widgets/image_editor/image_edit";
import { audioSendSheetShow } from "~/widgets/lm_audio_player/audio_send_sheet";
import type { MessageMenuEntry } from "./MessageMenuGrid";
import { msgRights } from "./msg_rights";

const t = translator("main.pages.MessagePage.ChatPanel.Content.MsgItem");

/** What a long press on a message offers. */
export function messageMenu(state: VamuxContext, msg: UiMsg) {
  // Handlers that get msgId name the message in an action or look it up on the tap. Those that get
  // msg work on the record as it was when the menu was built.
  const { msgId } = msg;
  // One answer decides the whole menu, and onTap doesn't ask again.
  const can = msgRights(state, msg);
  const entries = [
    can.viewAudio &&
      entry(iconPopupMenuViewAudio, t("view_audio", "播放进度条"), () => audioView(msg)),
    can.copy && entry(iconPopupMenuCopy, t("common.copy", "复制"), () => msgCopy(msg)),
    can.addSticker &&
      entry(iconPopupMenuAddSticker, t("add_sticker", "添加表情"), () =>
        emit(new MsgStickerAddAction({ msgId })),
      ),
    can.forward &&
      entry(iconPopupMenuForward, t("common.forward", "转发"), () => msgsForward([msgId])),
    can.editImage && entry(iconEdit, t("edit_image", "编辑图片"), () => msgImageEdit(msg)),
    can.reply && entry(iconPopupMenuReply, t("reply", "引用"), () => msgReply(msgId)),
    can.pin && entry(iconPopupMenuPin, t("pin", "标为重要"), () => msgPin(msgId)),
    can.unpin &&
      entry(iconPopupMenuPin, t("unpin", "取消标记"), () => msgPin(msgId, { isUnpin: true })),
    can.favorite && entry(iconPopupMenuFavorite, t("favorite", "收藏"), () => msgFavorite(msgId)),
    entry(iconPopupMenuChoose, t("choose", "多选"), () => msgsChoose(msgId)),
    can.recall &&
      entry(iconPopupMenuRecall, t("recall", "撤回"), () =>
        emit(new MsgRecallAction({ msgIds: [msgId] })),
      ),
    can.resend &&
      entry(iconPopupMenuResend, t("resend", "重新发送"), () =>
        emit(new MsgResendAction({ msgId })),
      ),
    entry(iconDelete, t("common.delete", "删除"), () =>
      msgsDelete(msg.msgBase?.chatId ?? "", [msgId]),
    ),
    can.copy &&
      entry(iconFontColors, t("common.select_text", "选择文本"), () => openMessageDetail(msgId)),
  ];
  // A missing right leaves false in the array, since false && entry(…) is false, and these gaps
  // are dropped here. Choosing and deleting depend on no right, so the menu is never empty. With
  // copy as the only right, four entries remain: copy, choose, delete and select text.
  return { entries: entries.filter((each) => each !== false), canReact: can.react };
}

/**
 * The label is text already translated, so whoever draws the entry needs no key.
 */
function entry(icon: string, label: string, onTap: () => unknown): MessageMenuEntry {
  return { icon, label, onTap };
}

/** Where a text stands whole, and any part of it can be selected. */
export function openMessageDetail(msgId: string): void {
  // Only the id travels with the route, so the page has to find the message itself.
  nav.push("/chat/message/detail", { msgId });
}

function audioView(msg: UiMsg): void {
  const { body } = msg.msgContent ?? {};
  // The right to view audio rests on msgType, which is a field apart from the content. The case is
  // therefore checked here too, and it also tells TypeScript which value the body holds.
  if (body?.case !== "audio") return;
  const { audio } = body.value;
  audioSendSheetShow({ audio, duration: audio.audioDuration });
}

/** The best copy that is on this device. */
async function msgImageEdit(msg: UiMsg): Promise<void> {
  const { body } = msg.msgContent ?? {};
  if (body?.case !== "image") return;
  const { image, imageOrigin } = body.value.image;
  const local = localFileGet(image.uri) ?? localFileGet(imageOrigin.uri);
  if (local) await imageEdit(local.file, { sendMode: true });
}

async function msgCopy(msg: UiMsg): Promise<void> {
  // A copy that works is silent here; only a falsy answer from the platform is told.
  if (!(await platform.copyText(msgCopyText(currentState(), msg)))) showOperationError();
}

function msgReply(replyMsgId: string): void {
  // The update names just replyMsgId, so a text already typed in the composer is not touched by
  // it.
  emit(new EditingMsgUpdateAction({ update: (asked) => asked.with({ replyMsgId }) }));
}

/**
 * One action serves both ways. The empty default object lets the pin entry pass an id alone, since
 * taking isUnpin out of undefined would throw.
 */
function msgPin(msgId: string, { isUnpin = false } = {}): void {
  emit(new MsgPinAction({ msgId, isUnpin }));
}

/** Begins to select messages, with this one. */
function msgsChoose(msgId: string): void {
  // The message is looked up anew, and the id that gets selected is the one of the message found,
  // which needn't equal msgId. When none is found, the selection starts empty.
  const msg = msgTurnedTo(currentState(), msgId);
  emit(new SelectedMsgIdListSetAction({ msgIds: msg ? [msg.msgId] : [] }));
  // The mode comes second, so that the list has been handed over before selecting begins.
  emit(new MsgSelectModeSetAction({ mode: UiMsgSelectMode.Forward }));
}

async function msgFavorite(msgId: string): Promise<void> {
  const done = t("favorite.success", "已收藏");
  await whileLoading(performAndTell(new MsgFavoriteAction({ msgId }), { done }));
}
