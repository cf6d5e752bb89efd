import { useCallback, useEffect, useRef, useState } from "react";
import { MentionSearchAction } from "~/actions/messages/mention_search";
import type * as dto from "~/dto";
import { perform } from "~/store/store";

interface MentionSearchResult {
  readonly search: string;
  /** Absent when the server gave none. */
  readonly people?: dto.ChatUserMentionSearchResp;
}

/** The people to mention in a chat, and the function that looks for others. The last search counts. */
export function useMentionSearch(chatId: string) {
  const [result, setResult] = useState<MentionSearchResult>();
  const latest = useRef("");

  const searchMentions = useCallback(
    async (search: string) => {
      latest.current = search;
      const { value: people } = await perform(new MentionSearchAction({ chatId, search }));
      if (latest.current !== search) return;
      setResult((before) => (people || !before ? { search, people } : before));
    },
    [chatId],
  );
  useEffect(() => void searchMentions(""), [searchMentions]);
  return [result, searchMentions] as const;
}
