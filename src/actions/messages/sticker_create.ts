/** New stickers, made of pictures. */
import { throwingApiClient } from "~/api";
import { fileExtension } from "~/base/file_extension";
import { Refusal } from "~/base/refusal";
import { translator } from "~/base/text";
import { showSuccessToast } from "~/base/toast";
import * as dto from "~/dto";
import { entityCache } from "~/store/entity_cache";
import { getMsg } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { favoriteGroupId } from "~/store/messages/sticker";
import { currentState, perform, registerReducer } from "~/store/store";
import { imageCompress, imagesUpload } from "~/transfer";
import { StickerInfoAddAction } from "./sticker";

/** Makes a sticker of a picture of this device, or of one that the server has, and puts it into a group. */
export class StickerCreateAction extends action<{
  stickerGroupId: string;
  file?: File;
  image?: dto.FileImage;
}>() {}

/** Adds the picture or sticker of a message to my favourites, and tells how that went. */
export class MsgStickerAddAction extends action<{ msgId: string }>() {}

/** Larger ones are compressed. */
const LARGEST_UNTOUCHED = 1024;

export function stickerCreateReducersRegister() {
  registerReducer(StickerCreateAction, async ({ stickerGroupId, file, image }) => {
    const stickerImage = image ?? (file && (await pictureUpload(file)));
    if (!stickerImage) throw new Refusal();
    const { sticker } = await throwingApiClient.stickerCreate({ stickerName: "", stickerImage });
    entityCache.putStickers([sticker]);
    const added = await perform(
      new StickerInfoAddAction({ stickerGroupId, stickerId: sticker.stickerId }),
    );
    if (!added.ok) throw new Refusal(added.reason);
  });

  registerReducer(MsgStickerAddAction, async ({ msgId }) => {
    const t = translator("main.pages.MessagePage.ChatPanel.Content.MsgItem");
    const stickerGroupId = favoriteGroupId;
    const body = dto.msgBodyOf(getMsg(currentState(), msgId) ?? {});
    if (body?.case === "sticker") {
      const { stickerId } = body.value.sticker;
      const { ok, reason } = await perform(new StickerInfoAddAction({ stickerGroupId, stickerId }));
      if (!ok) throw new Refusal(reason ?? t("delete_sticker_failed", "添加表情包失败"));
      showSuccessToast(t("delete_sticker_successful", "添加表情包成功"));
    } else {
      const image = body?.case === "image" ? body.value.image : undefined;
      const { ok, reason } = await perform(new StickerCreateAction({ stickerGroupId, image }));
      if (!ok) throw new Refusal(reason ?? t("add_sticker_failed", "添加表情包失败"));
      showSuccessToast(t("add_sticker_successful", "添加表情包成功"));
    }
  });
}

/** In a compressed picture nothing is transparent, and what was cut out would stand in a white box. */
async function pictureUpload(file: File): Promise<dto.FileImage | undefined> {
  const mayBeCutOut = ["png", "webp"].includes(fileExtension(file.type, file.name));
  const untouched = mayBeCutOut ? await imageCompress(file, { largeSize: 0 }) : undefined;
  const { width = 0, height = 0 } = untouched?.large ?? {};
  const isSmall = untouched && Math.max(width, height) <= LARGEST_UNTOUCHED;
  const [uploaded] = await imagesUpload([isSmall ? untouched : await imageCompress(file)]);
  return uploaded;
}
