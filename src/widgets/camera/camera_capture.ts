import { nav } from "~/base/nav";
import { translate } from "~/base/text";
import { permissionRequestWithNotice } from "~/widgets/permission/permission_request";

interface CameraCaptureOptions {
  /** Holding the shutter takes a video. */
  readonly withRecording: boolean;
}

/** Lets the member take a photo or a short video. Nothing when there is none in the end. */
export async function cameraCapture(options: CameraCaptureOptions): Promise<File | undefined> {
  const isAllowed = await (options.withRecording ? cameraAndSoundAllow() : cameraAllow());
  return isAllowed ? nav.push("/media/camera", options).result : undefined;
}

export function cameraAllow(): Promise<boolean> {
  return permissionRequestWithNotice({
    title: translate("common.privacy.title.camera", "相机权限使用说明："),
    message: translate(
      "common.privacy.message.camera",
      "如果不允许，你将无法在{{appName}}中拍摄照片和视频，也无法使用视频通话、扫一扫等功能。",
    ),
    permissions: ["camera"],
  });
}

function cameraAndSoundAllow(): Promise<boolean> {
  return permissionRequestWithNotice({
    title: translate("common.privacy.title.camera_with_recording", "相机和录音权限使用说明："),
    message: translate(
      "common.privacy.message.camera_with_recording",
      "如果不允许，你将无法在{{appName}}中拍摄照片，无法录制音频和视频，也无法使用视频通话、扫一扫等功能。",
    ),
    permissions: ["camera", "microphone"],
  });
}
