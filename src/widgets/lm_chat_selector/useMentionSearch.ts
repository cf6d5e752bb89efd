import { useCallback, useEffect, useRef, useState } from "react";
import { MentionSearchAction } from "~/actions/messages/mention_search";
import type * as dto from "~/dto";
import { emit } from "~/store/store";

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
    (search: string) => {
      latest.current = search;
      const onDone = (people?: dto.ChatUserMentionSearchResp) => {
        if (latest.current !== search) return;
        setResult((before) => (people || !before ? { search, people } : before));
      };
      emit(new MentionSearchAction({ chatId, search, onDone }));
    },
    [chatId],
  );
  useEffect(() => searchMentions(""), [searchMentions]);
  return [result, searchMentions] as const;
}
