/*
 * Sorts files into kinds by extension, through a map built once from the lists below.
 */
import { fileExtension } from "~/base/file_extension";

/**
 * Lower case, with single spaces: a double one would put "" into the map.
 */
const extensions = {
  ZIP: "zip rar 7z gz bzip bz2 bzip2 tgz zipx",
  IMAGE: "png jpeg jpg tif tiff gif psd raw bmp webp eps ico avif",
  VIDEO: "avi mkv mov wmv flv mpg mp4 mpeg rmvb webm",
  AUDIO: "mp3 m4a 3gp opus wav wma flac pcm aac aiff ogg weba",
  EXCEL: "xls xlsx csv",
  DOC: "doc docx",
  PPT: "ppt pptx",
  PDF: "pdf",
  JS: "js",
  SVG: "svg",
  TXT: "txt",
};

export type FileType = keyof typeof extensions | "UNKNOWN";

/**
 * Turned round for lookup: "zip rar" under ZIP becomes zip → ZIP, rar → ZIP. An extension listed
 * twice would go to the later kind.
 */
const typeOf = new Map(
  Object.entries(extensions).flatMap(([type, all]) =>
    all.split(" ").map((extension) => [extension, type as FileType] as const),
  ),
);

/** What kind of file this is; its MIME type says more than its name. */
export function fileType(mimeType?: string, fileName?: string): FileType {
  return typeOf.get(fileExtension(mimeType, fileName)) ?? "UNKNOWN";
}
