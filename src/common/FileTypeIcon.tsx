/*
 * Draws the icon for a file's kind: `fileType` settles the kind from MIME type and name, and a
 * table turns it into an icon.
 */
import { type FileType, fileType } from "./file_type";
import {
  iconFileAudio,
  iconFileDoc,
  iconFileExcel,
  iconFileImage,
  iconFileJs,
  iconFilePdf,
  iconFilePpt,
  iconFileSvg,
  iconFileTxt,
  iconFileUnknown,
  iconFileVideo,
  iconFileZip,
} from "./icons";
import { LmIcon } from "./LmIcon";
import { scaledSize } from "./scale";

interface FileTypeIconProps {
  readonly mimeType?: string;
  readonly fileName?: string;
  readonly size?: number | string;
}

/** Shows at a glance what kind of file this is. */
export function FileTypeIcon({ mimeType, fileName, size = scaledSize(50) }: FileTypeIconProps) {
  // `fileType` falls back to "UNKNOWN", so the lookup finds an icon even with neither prop given.
  return <LmIcon icon={iconOf[fileType(mimeType, fileName)]} size={size} />;
}

/**
 * The `Record` type makes a new `FileType` without an icon here a type error.
 */
const iconOf: Readonly<Record<FileType, string>> = {
  UNKNOWN: iconFileUnknown,
  PDF: iconFilePdf,
  DOC: iconFileDoc,
  PPT: iconFilePpt,
  IMAGE: iconFileImage,
  EXCEL: iconFileExcel,
  JS: iconFileJs,
  ZIP: iconFileZip,
  VIDEO: iconFileVideo,
  AUDIO: iconFileAudio,
  SVG: iconFileSvg,
  TXT: iconFileTxt,
};
