import { useMemo, useRef, useState } from "react";
import { MsgPullAction } from "../../../actions/msg_paging";
import * as dto from "../../../dto";
import { emit } from "../../../store/store";

const { OLDER, NEWER, LATEST } = dto.PullDirection;

/** Loads more of a chat's messages: one page at a time, whichever way. */
export function useMsgPaging(chatId: string) {
  const [direction, setDirection] = useState<dto.PullDirection>();
  const isLoading = useRef(false);
  const loaders = useMemo(() => {
    const load = (direction: dto.PullDirection, onSuccess?: () => void) => {
      if (isLoading.current) return;
      isLoading.current = true;
      setDirection(direction);
      const end = () => {
        isLoading.current = false;
        setDirection(undefined);
      };
      emit(
        new MsgPullAction({
          chatId,
          direction,
          onSuccess: () => {
            end();
            onSuccess?.();
          },
          onError: end,
        }),
      );
    };
    return {
      loadOlder: () => load(OLDER),
      loadNewer: () => load(NEWER),
      loadLatest: (onSuccess: () => void) => load(LATEST, onSuccess),
    };
  }, [chatId]);
  return { ...loaders, isLoadingOlder: direction === OLDER };
}
