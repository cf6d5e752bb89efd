/*
 * Draws a sticker as a bounded picture in a MsgMediaFrame, which adds a bubble once there are
 * reactions. A tap opens the media gallery with this one picture.
 */
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { BoundedPicture } from "~/common/BoundedPicture";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getSticker } from "~/store/entries/lookup";
import { imagePreviewOf } from "~/store/media/image_preview";
import { emit } from "~/store/store";
import { MsgMediaFrame } from "./MsgMediaFrame";
import type { MsgContentProps } from "./render_options";
import { UnsupportedText } from "./UnsupportedText";

/** As large as the sticker is, within bounds. A tap shows it alone. */
export function MsgRenderSticker({ msg, content, options }: MsgContentProps<"sticker">) {
  const { t } = useTranslation("common.msg_inline");
  const { stickerId } = content.sticker;
  const known = useStoreSelector((state) => getSticker(state, stickerId), [stickerId]);
  // The store's entry for the sticker goes first, and the copy inside the message serves until
  // there is one.
  const { stickerImage: image } = known ?? content.sticker;
  // Without an address there is nothing to load, so the placeholder text stands in for an empty
  // frame.
  if (!image.image.uri) return <UnsupportedText msg={msg} options={options} />;

  const open = () => {
    const { chatId, chatSeqId } = msg.msgBase ?? {};
    // The preview carries the chat, the sequence id and the message id, so it still tells which
    // message it came from.
    const preview = imagePreviewOf(image).with({ chatId, chatSeqId, msgId: msg.msgId });
    emit(new MediaGalleryOpenAction({ imagePreviewList: [preview], initialIndex: 0 }));
  };
  return (
    <MsgMediaFrame isMine={options.isSentByMyself}>
      <BoundedPicture
        image={image}
        longest={180}
        shortest={40}
        radius={4}
        name={t("sticker", "[动画表情]")}
        onTap={open}
      />
    </MsgMediaFrame>
  );
}
