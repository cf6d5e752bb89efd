import { fileType } from "~/common/file_type";
import { platform } from "~/platform";

/**
 * Puts a picture or video among those of the device. Never fails: false when it can't be kept, or is
 * something else.
 */
export async function mediaSave(file: File, name = file.name): Promise<boolean> {
  const type = fileType(file.type, name);
  if (type !== "IMAGE" && type !== "VIDEO") return false;
  try {
    const isSaved = await platform.saveFile(file, name);
    if (isSaved) await platform.photoLibrary.add(file, "saved");
    return isSaved;
  } catch {
    return false;
  }
}
