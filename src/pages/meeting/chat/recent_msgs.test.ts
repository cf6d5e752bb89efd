/*
 * Checks which messages recentMeetingMsgs returns for given ages, in what order, and which of them
 * it marks as fading. Each age also serves as the key of its message, so the result can be written
 * as text again and compared with the expected column.
 */
import { Map as ImmutableMap, List } from "immutable";
import { expect, test } from "vitest";
import {
  MeetingMsg,
  MeetingMsgListItem,
  VamuxContextUiMeetingPage,
  VamuxContextUiMeetingPageMeeting,
} from "~/store/records";
import { recentMeetingMsgs } from "./recent_msgs";

const now = 100_000;

// How long ago each message came, in seconds. "~" stands before one that fades.
test.each([
  ["", ""],
  ["900 8 6.1 5.5 4.9 0", "~5.5 4.9 0"],
  ["6 5.9 3 2 1 0.5", "~5.9 3 2 1 0.5"], // no more than five at once
])("of what came %s seconds ago shows %s", (came, shown) => {
  // Splitting the empty case gives one empty string, which the filter drops, so that row has no
  // messages.
  const ages = came.split(" ").filter(Boolean);
  const items = ages.map((key) => {
    // BigInt throws on a fraction, so an age times 1000 has to come out whole.
    const comeAt = BigInt(now - Number(key) * 1000);
    return new MeetingMsgListItem({ key, comeAt });
  });
  const meeting = new VamuxContextUiMeetingPageMeeting({
    msgList: List(items),
    msgById: ImmutableMap(ages.map((key) => [key, new MeetingMsg()])),
  });
  const recent = recentMeetingMsgs(new VamuxContextUiMeetingPage({ meeting }), now, 5);
  expect(recent.map(({ key, fading }) => (fading ? `~${key}` : key)).join(" ")).toBe(shown);
});
