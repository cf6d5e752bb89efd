/*
 * Renders an image message as a framed picture, from the prepared upload if the message has one
 * and else from the image in its content.
 */
import { MsgMediaFrame } from "~/common/msg_render/MsgMediaFrame";
import type { MsgContentProps } from "~/common/msg_render/render_options";
import { UnsupportedText } from "~/common/msg_render/UnsupportedText";
import { useTranslation } from "~/common/useTranslation";
import { MediaPicture } from "./MediaPicture";

/** A tap shows it large. */
export function MsgRenderImage({ msg, content, options }: MsgContentProps<"image">) {
  const { t } = useTranslation("common.msg_inline");
  const { onClickImage, isSentByMyself, longestSide } = options;
  const prepared = msg.uploadList?.[0]?.compressionImage;
  // An empty uri is fine while a prepared picture exists; with neither there is nothing to draw.
  if (!prepared && !content.image.image.uri) return <UnsupportedText msg={msg} options={options} />;
  return (
    <MsgMediaFrame isMine={isSentByMyself}>
      <MediaPicture
        image={content.image}
        prepared={prepared}
        longest={longestSide}
        name={t("image", "[图片]")}
        onTap={onClickImage && (() => onClickImage(msg, 0))}
      />
    </MsgMediaFrame>
  );
}
