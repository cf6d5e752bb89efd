import { nav } from "~/base/nav";
import { type AssetKind, platform } from "~/platform";
import { permissionLackTell } from "~/widgets/permission/permission_request";
import { MediaPickerController } from "./media_picker_controller";

export interface MediaPickerOptions {
  /** With 1, another choice takes the place of the one before. */
  readonly maxCount?: number;
  readonly requestType?: readonly AssetKind[];
}

export interface PickedMedia {
  /** The member wants pictures to go out untouched. */
  readonly isOriginal: boolean;
  /** In the order in which they were selected. */
  readonly items: readonly PickedMediaItem[];
}

export interface PickedMediaItem {
  readonly file: File;
  readonly type: AssetKind;
}

/** Lets the member choose pictures and videos of this device. Gives nothing when the member left. */
export async function pickMedia(
  options: MediaPickerOptions = {},
): Promise<PickedMedia | undefined> {
  const access = await platform.photoLibrary.access();
  if (access === "denied") {
    await permissionLackTell();
    return undefined;
  }
  const page = nav.push("/media/picker", options);
  if (nav.topPage === page) {
    const isSeeing = await page.controller(MediaPickerController).begin(access === "limited");
    if (!isSeeing) nav.close(page.id);
  }
  return page.result;
}
