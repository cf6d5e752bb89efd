/*
 * Shows a list of 20,000 rows, with a long name at indexes 0, 7, 14 and so on.
 */
import { room } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { ListCell } from "~/widgets/cell/ListCell";
import { VirtualList } from "./VirtualList";

export const piece = room(
  <VirtualList count={20_000} keyOf={(index) => index} rowHeight={56}>
    {(index) => <ListCell title={`成员 ${index + 1}`} value={index % 7 ? "" : longName} />}
  </VirtualList>,
);
