/*
 * Picks the messages that came at most six seconds ago out of the last few in the meeting's list,
 * and marks those in their final second. An entry whose message isn't in msgById is left out.
 */
import type { MeetingMsg, VamuxContextUiMeetingPage } from "~/store/records";

interface MeetingRecentMsgEntry {
  readonly key: string;
  readonly msg: MeetingMsg;
  readonly fading: boolean;
}

const SHOWN_MS = 6000n;
const FADING_MS = 1000n;

/** The latest messages, for a few seconds after they have come. */
export function recentMeetingMsgs(
  { meeting }: VamuxContextUiMeetingPage,
  nowMs: number,
  mostAtOnce: number,
): MeetingRecentMsgEntry[] {
  const now = BigInt(nowMs);
  const latest = meeting?.msgList.takeLast(mostAtOnce).toArray() ?? [];
  return latest.flatMap(({ key, comeAt }) => {
    const end = comeAt + SHOWN_MS;
    const msg = meeting?.msgById.get(key);
    // With now at 100000, a message from 94500 ends at 100500: it is shown, and fades because
    // 99500 is already past. One from 95000 doesn't fade yet, and one from 94000 is just still
    // shown.
    return msg && end >= now ? { key, msg, fading: end - FADING_MS < now } : [];
  });
}
