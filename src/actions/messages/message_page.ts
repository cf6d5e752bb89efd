/** What the open chat shows besides its messages, and what is selected in it. */
import { translate } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { messagePageChange } from "~/store/entries/message_page";
import { action } from "~/store/event_bus";
import { msgsBelow, selectionLimit } from "~/store/messages/msg_selection";
import {
  msgsAboveViewport,
  msgsBelowViewport,
  unreadBadgesAfterOpenClear,
} from "~/store/messages/unread_badges";
import { UiEditingMsg } from "~/store/records";
import type { UiMsgSelectMode } from "~/store/records/enums";
import { currentState, registerReducer, updateState } from "~/store/store";

/** Whether the list is scrolled to its newest message. */
export class MsgListAtBottomSetAction extends action<{ atBottom: boolean }>() {}
/** The list has scrolled to the message it was asked for. */
export class JumpToMsgClearAction extends action() {}
/** Messages that lie above the screen. */
export class MsgsAboveViewportAction extends action<{ msgIds: readonly string[] }>() {}
/** Messages that lie below the screen. */
export class MsgsBelowViewportAction extends action<{ msgIds: readonly string[] }>() {}
/** Precedes every report of what lies around the screen but the first after a chat was opened. */
export class UnreadBadgeAfterOpenClearAction extends action() {}

/** Asks something of the composer; `undefined` leaves it as it is. */
export class EditingMsgUpdateAction extends action<{
  update: (editingMsg: UiEditingMsg) => UiEditingMsg | undefined;
}>() {}
/** Whether a panel below the composer is open. */
export class ChatFooterPanelVisibleSetAction extends action<{ visible: boolean }>() {}

export class MsgSelectModeSetAction extends action<{ mode: UiMsgSelectMode }>() {}
export class SelectedMsgIdListSetAction extends action<{ msgIds: readonly string[] }>() {}
/** Selects a message besides the others, or leaves it out again. */
export class MsgSelectToggleAction extends action<{ msgId: string }>() {}
/** Selects a message with all that follow it, and nothing else. */
export class MsgSelectFromAction extends action<{
  chatId: string;
  anchorMsgId: string;
  excludeAnchor?: boolean;
}>() {}

export function messagePageReducersRegister() {
  registerReducer(MsgListAtBottomSetAction, ({ atBottom }) => {
    updateState((state) => messagePageChange(state, { atMsgListBottom: atBottom }));
  });
  registerReducer(JumpToMsgClearAction, () => {
    updateState((state) => messagePageChange(state, { jumpToMsg: undefined }));
  });
  registerReducer(MsgsAboveViewportAction, ({ msgIds }) => {
    updateState((state) => msgsAboveViewport(state, msgIds));
  });
  registerReducer(MsgsBelowViewportAction, ({ msgIds }) => {
    updateState((state) => msgsBelowViewport(state, msgIds));
  });
  registerReducer(UnreadBadgeAfterOpenClearAction, () => updateState(unreadBadgesAfterOpenClear));

  registerReducer(EditingMsgUpdateAction, ({ update }) => {
    updateState((state) => {
      const editingMsg = update(state.uiMessagePage.editingMsg ?? new UiEditingMsg());
      return editingMsg ? messagePageChange(state, { editingMsg }) : state;
    });
  });
  registerReducer(ChatFooterPanelVisibleSetAction, ({ visible }) => {
    updateState((state) => messagePageChange(state, { chatFooterPanelVisible: visible }));
  });

  registerReducer(MsgSelectModeSetAction, ({ mode }) => {
    updateState((state) => messagePageChange(state, { selectMode: mode }));
  });
  registerReducer(SelectedMsgIdListSetAction, ({ msgIds }) => {
    updateState((state) => messagePageChange(state, { selectedMsgIdList: msgIds }));
  });
  registerReducer(MsgSelectToggleAction, ({ msgId }) => {
    const { selectedMsgIdList: before } = currentState().uiMessagePage;
    const isSelected = before.includes(msgId);
    if (!isSelected && before.length >= selectionLimit) return tellSelectionLimit();
    const msgIds = isSelected ? before.filter((each) => each !== msgId) : [...before, msgId];
    updateState((state) => messagePageChange(state, { selectedMsgIdList: msgIds }));
  });
  registerReducer(MsgSelectFromAction, ({ chatId, anchorMsgId, excludeAnchor }) => {
    const found = msgsBelow(currentState(), chatId, anchorMsgId, { excludeAnchor });
    if (!found) return;
    updateState((state) => messagePageChange(state, { selectedMsgIdList: found.msgIds }));
    if (found.isCut) tellSelectionLimit();
  });
}

function tellSelectionLimit(): void {
  const variables = { limit: selectionLimit };
  showInfoToast(translate("common.msg_forward_limit", "最多选择 {{limit}} 条消息", { variables }));
}
