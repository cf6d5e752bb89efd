import { throwingApiClient } from "~/api";
import { dayOf, daysOf, monthBefore, monthOf, monthsBack } from "~/base/calendar";
import { serverNowMs } from "~/base/clock";
import type { ListPage } from "~/base/list_page";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** A month of a chat's life. */
export interface HistoryMonth {
  readonly month: number;
  /** Where the first message of a day stands. Days without any aren't in it, those of other months may be. */
  readonly seqIds: ReadonlyMap<number, bigint>;
}

/** Tells on which days something was said in a chat, a year at a time, the latest month first. */
export class ChatHistoryGetAction extends action<
  {
    chatId: string;
    /** The last day of the year; 0 for today. */
    dayEnd: bigint;
  },
  ListPage<HistoryMonth>
>() {}

export function chatHistoryReducersRegister() {
  registerReducer(ChatHistoryGetAction, async ({ chatId, dayEnd }) => {
    const end = Number(dayEnd) || dayOf(new Date(serverNowMs()));
    const { dateList, hasMore } = await throwingApiClient.chatHistoryDateGet({
      chatId,
      dateEnd: String(end),
      offsetInMinute: BigInt(new Date().getTimezoneOffset()),
    });
    const seqIds = new Map(
      dateList.map(({ date, firstChatSeqId }) => [Number(date), firstChatSeqId]),
    );
    const latest = monthOf(end);
    const first = hasMore ? monthBefore(latest, 11) : monthOf(Math.min(end, ...seqIds.keys()));
    const items = monthsBack(latest, first).map((month) => ({ month, seqIds }));
    return { items, hasMore, next: BigInt(daysOf(monthBefore(latest, 12)).at(-1) ?? 0) };
  });
}
