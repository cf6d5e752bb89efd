/*
 * Checks how MIME type and name together decide the kind: the type wins over the name, case
 * doesn't matter, and a bare "png" counts as an extension.
 */
import { expect, test } from "vitest";
import { fileType } from "./file_type";

test.each([
  [undefined, "REPORT.PDF", "PDF"],
  [undefined, "archive.tar.gz", "ZIP"],
  [undefined, "archive.tar", "UNKNOWN"],
  [undefined, "Makefile", "UNKNOWN"],
  [undefined, "png", "IMAGE"],
  ["application/zip", "letter.doc", "ZIP"],
  ["image/bmp", "", "IMAGE"],
  ["", "3.3gp", "AUDIO"],
  [undefined, undefined, "UNKNOWN"],
])("%j called %j: %s", (mimeType, fileName, type) => {
  expect(fileType(mimeType, fileName)).toBe(type);
});
