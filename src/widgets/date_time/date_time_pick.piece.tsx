/*
 * A button that opens the picker for a future moment and hands the answer to `tell`.
 */
import { button, row, tell } from "~/gallery/arrange";
import { dateTimePick } from "./date_time_pick";

export const piece = row(
  button("日期和时间", async () => tell(await dateTimePick({ title: "禁言至", tense: "future" }))),
);
