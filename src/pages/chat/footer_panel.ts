import { useCallback } from "react";
import { ChatFooterPanelVisibleSetAction } from "~/actions/messages/message_page";
import { nav } from "~/base/nav";
import { currentState, emit } from "~/store/store";
import { useBackRule, useEntry } from "~/widgets/navigator/entry";

/** Closes whatever is open below the messages, the keyboard too. False when nothing was. */
export function footerPanelClose(): boolean {
  if (!currentState().uiMessagePage.chatFooterPanelVisible) return false;
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  emit(new ChatFooterPanelVisibleSetAction({ visible: false }));
  return true;
}

/** The back key first closes what is open below the messages, and only then the page. */
export function useFooterPanelBack(): void {
  const { id } = useEntry();
  useBackRule(
    useCallback(() => {
      if (!footerPanelClose()) nav.close(id);
    }, [id]),
  );
}
