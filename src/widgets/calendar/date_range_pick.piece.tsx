/*
 * A button opens the picker and then tells its answer as JSON.
 */
import { button, row, tell } from "~/gallery/arrange";
import { dateRangePick } from "./date_range_pick";

export const piece = row(
  button("日期范围", async () => tell(JSON.stringify(await dateRangePick()))),
);
