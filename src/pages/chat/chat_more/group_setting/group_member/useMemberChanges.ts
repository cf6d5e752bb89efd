import { useStoreSelector } from "~/common/useStoreSelector";

/** Another number each time that members have come, left or changed, for a list's `refreshOn`. */
export function useMemberChanges(): number | undefined {
  return useStoreSelector((state) => state.uiMessagePage.sidebar.memberChangeCount);
}
