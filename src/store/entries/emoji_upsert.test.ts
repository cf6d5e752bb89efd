/*
 * Checks that emoji taken into the state can be looked up by id and by name, and what a second,
 * sparser answer changes.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { VamuxContext } from "~/store/records";
import { emojiUpsert } from "./emoji_upsert";

test("an emoji is found by all its names, and keeps the picture that an answer leaves out", () => {
  const emoji = (fields: object) => dto.make(dto.EmojiSchema, { emojiId: "e1", ...fields });
  const smile = emoji({
    emojiName: "微笑",
    emojiNameI18n: { en: "smile" },
    emojiImage: { imageWidth: 9n },
  });
  const state = emojiUpsert(new VamuxContext(), [smile]);
  // Equal values leave the stored emoji in place, so the whole state stays the same object.
  expect(emojiUpsert(state, [smile])).toBe(state);

  const { byId, byName } = emojiUpsert(state, [emoji({ emojiName: "笑" })]).emoji;
  // The second answer's empty translations replace the old ones, while its unset picture is passed
  // over.
  expect(byId.get("e1")).toMatchObject({ emojiName: "笑", emojiNameI18n: {} });
  expect(byId.get("e1")?.emojiImage.imageWidth).toBe(9n);
  expect(byName.get("笑")).toBe(byId.get("e1"));
  expect(byName.get("smile")?.emojiId).toBe("e1"); // messages still hold its old name
});
