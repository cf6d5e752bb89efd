/*
 * Shows the grid with titles and a row of recent emoji, then with neither but a fixed six columns.
 */
import { room, tell } from "~/gallery/arrange";
import { emojiIds } from "~/gallery/people";
import { LmEmojiGridView } from "./LmEmojiGridView";

const recentIds = [...emojiIds.slice(0, 2), "unknown"];

export const piece = (
  <>
    {room(<LmEmojiGridView emojiIds={emojiIds} recentIds={recentIds} showTitles onTap={tell} />)}
    {room(<LmEmojiGridView emojiIds={emojiIds} columns={6} onTap={tell} />)}
  </>
);
