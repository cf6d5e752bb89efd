import { useEffect, useRef, useState } from "react";
import { MemberListRefreshSetAction } from "~/actions/groups/member_list";
import { useStoreSelector } from "~/common/useStoreSelector";
import { emit } from "~/store/store";

/** Another number each time that members have come, left or changed, for a list's `refreshOn`. */
export function useMemberChanges(): number {
  const hasChanged = useStoreSelector(
    (state) => state.uiMessagePage.sidebar.shouldRefreshMemberList,
  );
  const [changes, setChanges] = useState(0);
  const isOpen = useRef(false);
  useEffect(() => {
    if (hasChanged) {
      // What had changed before the page opened is in the list that it loads.
      if (isOpen.current) setChanges((count) => count + 1);
      emit(new MemberListRefreshSetAction({ shouldRefresh: false }));
    }
    isOpen.current = true;
  }, [hasChanged]);
  return changes;
}
