import { showActionSheet } from "~/common/sheet/action_sheet";
import { cameraCapture } from "~/widgets/camera/camera_capture";
import { pickMedia } from "~/widgets/media_picker/pick_media";
import { cropImageFile } from "./crop_image_file";

interface ChooseSquareOptions {
  readonly takePhoto: string;
  readonly fromAlbum: string;
  /** Of the square, in pixels. */
  readonly maxSide: number;
}

/** Lets the member take or choose a picture, and cut a square out of it. */
export async function chooseSquare(options: ChooseSquareOptions): Promise<File | undefined> {
  const file = await showActionSheet([
    { label: options.takePhoto, onTap: () => cameraCapture({ withRecording: false }) },
    { label: options.fromAlbum, onTap: pictureOfAlbum },
  ]);
  return file && cropImageFile(file, Math.ceil(options.maxSide));
}

export async function pictureOfAlbum(): Promise<File | undefined> {
  const picked = await pickMedia({ maxCount: 1, requestType: ["image"] });
  return picked?.items[0]?.file;
}
