/** The ways into the media gallery. */
import { nav } from "~/base/nav";
import type * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { type ImagePreview, imagePreviewOf, msgMediaGallery } from "~/store/media/image_preview";
import { currentState, emit, registerReducer } from "~/store/store";

export class MediaGalleryOpenAction extends action<{
  imagePreviewList: readonly ImagePreview[];
  initialIndex: number;
  /** Only to look at them and to save them. */
  simpleMode?: boolean;
}>() {}

/** At one of a message's pictures, among all those around it in its chat. */
export class MsgMediaGalleryOpenAction extends action<{ msgId: string; offset: number }>() {}

export class ImagePreviewOpenAction extends action<{ image?: dto.FileImage }>() {}

export function mediaGalleryReducersRegister() {
  registerReducer(MediaGalleryOpenAction, ({ imagePreviewList, initialIndex, simpleMode }) => {
    if (!imagePreviewList[initialIndex]) return;
    nav.push("/media/gallery", { imagePreviewList, initialIndex, simpleMode }, { again: true });
  });
  registerReducer(MsgMediaGalleryOpenAction, ({ msgId, offset }) =>
    emit(new MediaGalleryOpenAction(msgMediaGallery(currentState(), msgId, offset))),
  );
  registerReducer(ImagePreviewOpenAction, ({ image }) => {
    if (!image) return;
    emit(
      new MediaGalleryOpenAction({ imagePreviewList: [imagePreviewOf(image)], initialIndex: 0 }),
    );
  });
}
