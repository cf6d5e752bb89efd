import { useMemo, useState } from "react";
import { MsgPullAction } from "~/actions/messages/msg_paging";
import { delayMs } from "~/base/delay";
import * as dto from "~/dto";
import { emit, perform } from "~/store/store";

const { OLDER, NEWER, LATEST } = dto.PullDirection;

/** After a failure, or each movement of a finger at the end of the list would ask again. */
const RETRY_MS = 1000;

/** Loads more of a chat: one page at a time, whichever way. */
export function useMsgPaging(chatId: string) {
  const [loading, setLoading] = useState<typeof OLDER | typeof NEWER>();
  const loaders = useMemo(() => {
    let isLoading = false;
    const load = async (direction: typeof OLDER | typeof NEWER) => {
      if (isLoading) return;
      isLoading = true;
      setLoading(direction);
      const { ok } = await perform(new MsgPullAction({ chatId, direction }));
      if (!ok) await delayMs(RETRY_MS);
      isLoading = false;
      setLoading(undefined);
    };
    return {
      loadOlder: () => load(OLDER),
      loadNewer: () => load(NEWER),
      /** Doesn't wait for a page on its way. */
      loadLatest: () => emit(new MsgPullAction({ chatId, direction: LATEST })),
    };
  }, [chatId]);
  return { ...loaders, isLoadingOlder: loading === OLDER, isLoadingNewer: loading === NEWER };
}
