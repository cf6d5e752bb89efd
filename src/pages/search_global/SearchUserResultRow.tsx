import { GoToChatAction } from "~/actions/messages/go_to_chat";
import type * as dto from "~/dto";
import { departmentDisplayName } from "~/store/entries/display_name";
import { emit } from "~/store/store";
import { ChatSelectorCell } from "~/widgets/lm_chat_selector/ChatSelectorCell";
import { foundUserCell } from "~/widgets/lm_chat_selector/found_cells";
import { TapRow } from "~/widgets/TapRow";

interface SearchUserResultRowProps {
  readonly found: dto.UserSearchResp_Result;
  readonly onTap: () => void;
}

/** Someone who was found. A tap opens our private chat. */
export function SearchUserResultRow({ found, onTap }: SearchUserResultRowProps) {
  const open = () => {
    onTap();
    emit(new GoToChatAction({ userId: found.user.userId, moveToTop: true }));
  };
  const { detail = departmentDisplayName(found.user.departmentBase), ...cell } =
    foundUserCell(found);
  return (
    <TapRow onTap={open}>
      <ChatSelectorCell {...cell} detail={detail} />
    </TapRow>
  );
}
