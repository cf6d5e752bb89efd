import { expect, test } from "vitest";
import { plainName } from "./plain_name";

test.each([
  ["发票\u202efdp.exe", "发票fdp.exe"],
  ["合同\n\u2028.pdf", "合同.pdf"],
  // Here marks that can't be seen hold letters and pictures together.
  ["👨‍👩‍👧 🏳️‍🌈.pdf", "👨‍👩‍👧 🏳️‍🌈.pdf"],
  ["می‌خواهم e\u0301.pdf", "می‌خواهم e\u0301.pdf"],
])("%j shows as %j", (name, shown) => {
  expect(plainName(name)).toBe(shown);
});
