/*
 * Shows one found person as a row and opens the private chat on a tap. The looks come from
 * foundUserCell, and the tap goes out as an action to the store.
 */
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import type * as dto from "~/dto";
import { departmentDisplayName } from "~/store/entries/display_name";
import { emit } from "~/store/store";
import { foundUserCell } from "~/widgets/item_cell/found_cells";
import { ItemCell } from "~/widgets/item_cell/ItemCell";
import { TapRow } from "~/widgets/TapRow";

interface SearchUserResultRowProps {
  readonly found: dto.UserSearchResp_Result;
  readonly onTap: () => void;
}

/** Someone who was found. A tap opens our private chat. */
export function SearchUserResultRow({ found, onTap }: SearchUserResultRowProps) {
  const open = () => {
    // Runs before the chat opens, so the parent can do its part while the search is still in
    // front.
    onTap();
    emit(new GoToChatAction({ userId: found.user.userId, moveToTop: true }));
  };
  // The department name steps in when the cell has no detail of its own, that is, when it is
  // undefined.
  const { detail = departmentDisplayName(found.user.departmentBase), ...cell } =
    foundUserCell(found);
  return (
    <TapRow onTap={open}>
      <ItemCell {...cell} detail={detail} />
    </TapRow>
  );
}
