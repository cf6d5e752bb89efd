/*
 * Checks `formRead` against a form that the platform itself has encoded, with line breaks and
 * dashes inside a file, quotes in a file name and an empty file.
 */
import { expect, test } from "vitest";
import { formRead } from "./form_read";

test("a form is read whole, wherever it is cut into pieces", async () => {
  const data = new FormData();
  data.append("text", "周会\r\n改到三点");
  data.append("files", new File(["\r\n--\r\n\r\n"], '报告 "1".pdf', { type: "application/pdf" }));
  data.append("files", new File([], "empty"));
  const form = await new Response(data).blob();
  // Sizes 1, 6, 11 and so on move the cuts, so that delimiters also lie across two pieces.
  for (let pieceSize = 1; pieceSize <= form.size; pieceSize += 5) {
    const parts = await formRead(form, pieceSize);
    const contents = await Promise.all(parts.map(({ content }) => content.text()));
    expect(contents).toEqual(["周会\r\n改到三点", "\r\n--\r\n\r\n", ""]);
    expect(parts).toMatchObject([
      { name: "text", fileName: undefined },
      { name: "files", fileName: '报告 "1".pdf', type: "application/pdf" },
      { name: "files", fileName: "empty" },
    ]);
  }
});
