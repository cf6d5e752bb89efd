/*
 * Loads the nodes of a place page by page and hides those that have left since the list was asked
 * for. The loader starts over with another place or sort type, and the store supplies both the
 * changes to refresh on and the times at which nodes left.
 */
import { useMemo } from "react";
import { contentOfPlace, DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import type { PagedLoader } from "~/common/paged_loading";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import type * as dto from "~/dto";
import { type DrivePlace, drivePlaceChanges } from "~/store/drive/drive_place";
import { useReloadOnReturn } from "~/widgets/useReloadOnReturn";

/** What lies in a place. It is kept fresh, and what the member takes away from there is gone at once. */
export function useDriveContent(
  place: DrivePlace,
  sortType: dto.DriveSortType | undefined,
  isCurrent: boolean,
): PagedLoader<dto.DriveNodeSearchResp_Result> {
  const loaded = usePagedLoader(
    {
      load: (skip, limit) => {
        const search = { ...contentOfPlace(place, sortType), limit };
        return new DriveNodeSearchAction({ search, skip });
      },
      keyOf: ({ node }) => node.driveNodeId,
      refreshOn: useStoreSelector((state) => drivePlaceChanges(state, place), [place]),
    },
    [place, sortType],
  );
  useReloadOnReturn(loaded, isCurrent);
  const leftAtMsById = useStoreSelector((state) => state.drive.leftAtMsById);
  const { items, askedAtMs } = loaded;
  // A node that left at 1500 is hidden from a list asked for at 1000. In one asked for at 2000 it
  // shows if the server still returns it, for instance after it was put back. Without an entry the
  // time is 0, so the node stays. When nothing is gone the same array is returned, which spares
  // memos built on it.
  const itemsLeft = useMemo(() => {
    const isGone = ({ node }: dto.DriveNodeSearchResp_Result) =>
      (leftAtMsById?.get(node.driveNodeId) ?? 0) > askedAtMs;
    return items?.some(isGone) ? items.filter((item) => !isGone(item)) : items;
  }, [items, askedAtMs, leftAtMsById]);
  return { ...loaded, items: itemsLeft };
}
