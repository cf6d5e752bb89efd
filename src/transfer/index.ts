/** Files up and down. The work is done by threads of its own, and so are the bytes. */
export { type DownloadOptions, DownloadTask, fileDownloadStart } from "./download";
export { type LocalFile, localFileGet, localFileUrl } from "./file_cache";
export {
  type CompressImageOptions,
  imageCompress,
  imagePrepare,
  imageShrink,
  isGif,
  isImageTooBig,
} from "./image_compress";
export { imageCopy, imageCut, madePicture } from "./image_cut";
export type { TransferRoad } from "./in_turn";
export { keptCopiesRemove } from "./kept_copies";
export type { ImageCopy, ImageCut } from "./messages";
export { audioPrepare, videoPrepare } from "./player_prepare";
export { ProgressData, type ProgressListener } from "./progress";
export { transferReset } from "./reset";
export { smallPictureUrl } from "./small_picture";
export type { TransferTask } from "./task";
export {
  downloadToTempFile,
  isFileReadable,
  listenToTempDownloads,
  type TempFileOptions,
  tempDownloadGet,
} from "./temp_file";
export { LostFile, unsentCopiesFind, unsentCopyMake, unsentCopyRemove } from "./unsent_copies";
export { fileUpload, type UploadOptions } from "./upload";
export {
  audioUploadPrepared,
  imagesUpload,
  imageUpload,
  imageUploadPrepared,
  videoUploadPrepared,
} from "./upload_prepared";
