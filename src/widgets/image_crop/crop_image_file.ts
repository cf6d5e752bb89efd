import { nav } from "~/base/nav";

/**
 * Lets the member cut a square out of a picture. Its sides have no more than `maxSide` pixels. Nothing when
 * the member left.
 */
export function cropImageFile(file: File, maxSide: number): Promise<File | undefined> {
  return nav.push("/media/crop", { file, maxSide }).result;
}
