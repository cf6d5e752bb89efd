import { nav } from "~/base/nav";

export interface EditedPicture {
  readonly file: File;
  readonly width: number;
  readonly height: number;
}

/** Lets the member change a picture. Nothing when it stays as it is. */
export function imageEdit(
  file: File,
  options: { readonly sendMode?: boolean } = {},
): Promise<EditedPicture | undefined> {
  return nav.push("/media/edit", { file, ...options }).result;
}
