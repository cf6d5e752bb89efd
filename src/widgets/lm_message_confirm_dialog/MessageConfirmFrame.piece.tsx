/*
 * Sample buttons for the dialogs that ask before something is sent or shared. They cover one and
 * several recipients, messages from the store and ones built on the spot, files, and drive files.
 * Some pass the result to `tell`, so that the answer can be seen as well as the dialog.
 */
import * as dto from "~/dto";
import { button, row, tell } from "~/gallery/arrange";
import { avatar, longName } from "~/gallery/people";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { confirmSendDialog } from "./confirm_send_dialog";
import { openDriveShareConfirm } from "./DriveFileShareConfirmDialog";
import { openSendFileConfirm } from "./SendFileConfirmDialog";

/**
 * `groups(1, 2)` gives two items with the ids "group 1" and "group 2".
 */
const groups = (...numbers: number[]) =>
  numbers.map((number): ChatSelectorItem => ({ type: "GROUP", id: `group ${number}` }));
/**
 * The content is `size` zero bytes, so the size shown in the dialog is a real one.
 */
const file = (name: string, size: number) => new File([new Uint8Array(size)], name);

export const piece = row(
  button("forward one", async () => {
    // A single recipient is drawn as a row with its name; the eight of the next sample become
    // pictures with a count.
    const chats = groups(5);
    const { confirmed, note } = await confirmSendDialog({ chats, preview: { msgIds: ["talk-6"] } });
    tell(confirmed && note);
  }),
  button("forward several", () =>
    confirmSendDialog({
      chats: [{ type: "USER", id: "max" }, ...groups(1, 2, 3, 4, 6, 7, 8)],
      preview: { msgIds: ["talk-1", "talk-2"], isMerge: true },
      note: longName,
    }),
  ),
  button("send a card", () => {
    // A message that isn't in the store is given whole, as type and content, and the two must
    // agree: `USER_CARD` goes with the body case "userCard".
    const value = dto.make(dto.MsgUserCardSchema, { userId: "max" });
    const msgContent = dto.make(dto.MsgContentSchema, { body: { case: "userCard", value } });
    const msg = { msgType: dto.MsgType.USER_CARD, msgContent };
    return confirmSendDialog({ chats: groups(1), title: "分享个人名片", preview: { msg } });
  }),
  button("send a picture", () => {
    // An upright picture, 900 by 1600, to see how the preview limits the longer side. The sizes
    // are bigints, hence the `n`.
    const image = dto.change(avatar, { imageWidth: 900n, imageHeight: 1600n });
    const value = dto.make(dto.MsgImageSchema, { image });
    const msgContent = dto.make(dto.MsgContentSchema, { body: { case: "image", value } });
    return confirmSendDialog({
      chats: groups(1),
      preview: { msg: { msgType: dto.MsgType.IMAGE, msgContent } },
    });
  }),
  button("send files", async () => {
    // A long name, an empty file that shows the text for an unknown size, and a tiny one. Removing
    // one and confirming tells 2; cancelling tells `undefined`.
    const files = [file(`${longName}.pdf`, 123_456), file("空白", 0), file("a.mp4", 5)];
    tell((await openSendFileConfirm("group 5", files))?.length);
  }),
  button("share drive files", async () => {
    // Without an earlier decision, the dialog begins with reading and no notification.
    const decision = await openDriveShareConfirm(groups(1));
    tell(decision?.access);
  }),
);
