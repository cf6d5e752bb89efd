/*
 * Covers names made fit for a folder, and the numbers that tell equal ones apart.
 */
import { expect, test } from "vitest";
import { numberedName, safeName } from "./file_name";

test.each([
  ["a.txt", 0, "a.txt"],
  ["a.txt", 2, "a (2).txt"],
  ["report.final.pdf", 1, "report (1).final.pdf"],
  ["README", 1, "README (1)"],
  [".env", 1, " (1).env"],
])("%s as number %i is %s", (name, number, numbered) => {
  expect(numberedName(name, number)).toBe(numbered);
});

// Only what follows the last slash or backslash counts: "a/.." leaves ".." and "x/" leaves
// nothing, so both become "file".
test.each([
  ["年度报告 (终).pdf", "年度报告 (终).pdf"],
  ["../../x", "x"],
  ["C:\\temp\\x.txt", "x.txt"],
  ["a/..", "file"],
  [".", "file"],
  ["x/", "file"],
  ["a\u0000b\n.txt", "ab.txt"],
  ["photo\u202egpj.exe", "photogpj.exe"], // would read "photoexe.jpg"
])("a file sent as %j is kept as %s", (sent, kept) => {
  expect(safeName(sent)).toBe(kept);
});
