/*
 * Shows one found group as a row, and on a tap either goes to its chat or starts joining it,
 * depending on what the local store knows about my membership.
 */
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import type * as dto from "~/dto";
import { groupChatDisplayName } from "~/store/entries/display_name";
import { getChat } from "~/store/entries/lookup";
import { currentState, emit } from "~/store/store";
import { joinGroup } from "~/widgets/group_join/join_group";
import { foundGroupCell } from "~/widgets/item_cell/found_cells";
import { ItemCell } from "~/widgets/item_cell/ItemCell";
import { TapRow } from "~/widgets/TapRow";

interface SearchGroupItemProps {
  readonly found: dto.GroupSearchResp_Result;
  readonly onTap: () => void;
}

/** A group that was found. A tap opens it, or lets me in. */
export function SearchGroupItem({ found, onTap }: SearchGroupItemProps) {
  // `onTap` comes first, as joining may take a while or be given up. The joining isn't awaited.
  const open = () => {
    onTap();
    void joinOrOpenSearchedGroup(found.chat);
  };
  return (
    <TapRow onTap={open}>
      <ItemCell {...foundGroupCell(found)} />
    </TapRow>
  );
}

/**
 * Membership is judged by the chat in the store, not by the one in the search result.
 */
async function joinOrOpenSearchedGroup({ chatId, chatBase, group }: dto.Chat): Promise<void> {
  const chat = getChat(currentState(), chatId);
  if (chat?.chatUserBase && chat.group?.isRemoved === undefined) {
    return emit(new GoToChatAction({ chatId, moveToTop: true }));
  }
  const name = groupChatDisplayName(chatBase, undefined, { group });
  await joinGroup({ chatId }, { name, groupBase: chatBase.groupBase });
}
