/*
 * Shows one icon per `FileType`; "?" is no known extension and so gets the unknown one.
 */
import { row } from "~/gallery/arrange";
import { FileTypeIcon } from "./FileTypeIcon";
import { scaledFontSize } from "./scale";

export const piece = row(
  ...["pdf", "doc", "ppt", "xls", "png", "mp4", "mp3", "zip", "js", "svg", "txt", "?"].map(
    (name) => <FileTypeIcon key={name} fileName={name} size={scaledFontSize(40)} />,
  ),
);
