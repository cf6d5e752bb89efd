/*
 * Draws a calendar of a chat in which the days with messages can be tapped. Months are loaded in
 * pages as the list nears its start, and each brings a map from its days to message sequence ids.
 * A tap marks the day and jumps to the message of that id.
 */
import { useState } from "react";
import { ChatHistoryGetAction } from "~/actions/messages/chat_history";
import { MsgJumpAction } from "~/actions/messages/msg_paging";
import { dayOf, monthOf } from "~/base/calendar";
import { serverNowMs } from "~/base/clock";
import { usePagedLoader } from "~/common/usePagedLoader";
import { emit } from "~/store/store";
import { DayCell } from "~/widgets/calendar/DayCell";
import { MonthList } from "~/widgets/calendar/MonthList";
import { ListEnd } from "~/widgets/PagedList";

/** The days on which something was said. A tap on one opens the chat where it begins. */
export function HistoryDateContent({ chatId }: { chatId: string }) {
  // Kept from the first render, so the last day doesn't move while the calendar is open.
  const [today] = useState(() => dayOf(new Date(serverNowMs())));
  const [chosen, setChosen] = useState(today);
  const history = usePagedLoader(
    {
      load: (dayEnd) => new ChatHistoryGetAction({ chatId, dayEnd }),
      keyOf: ({ month }) => String(month),
    },
    [chatId],
  );
  const { items = [], hasMore, isLoading, failure, loadMore } = history;
  // Two lookups lead from a day to its message: first the month, then the day within it.
  const seqIds = new Map(items.map((item) => [item.month, item.seqIds]));
  const open = (day: number, chatSeqId: bigint) => {
    setChosen(day);
    emit(new MsgJumpAction({ chatId, chatSeqId }));
  };
  return (
    <MonthList
      months={items.length > 0 ? [...seqIds.keys()] : [monthOf(today)]}
      lastDay={today}
      start={(hasMore || isLoading || failure) && <ListEnd failure={failure} />}
      onStartNear={loadMore}
    >
      {(day) => {
        // Undefined for a day without messages or in a month that isn't loaded, and such a day
        // gets no tap handler.
        const chatSeqId = seqIds.get(monthOf(day))?.get(day);
        return (
          <DayCell
            day={day}
            isChosen={day === chosen}
            onTap={chatSeqId === undefined ? undefined : () => open(day, chatSeqId)}
          />
        );
      }}
    </MonthList>
  );
}
