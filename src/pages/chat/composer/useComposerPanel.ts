import { useEffect, useState, useSyncExternalStore } from "react";
import { ChatFooterPanelVisibleSetAction } from "~/actions/messages/message_page";
import { useKeyboardHeight } from "~/common/useKeyboardHeight";
import { useStoreSelector } from "~/common/useStoreSelector";
import { emit } from "~/store/store";
import type { RichInput } from "~/widgets/rich_input/RichInput";

/** What can stand in the keyboard's place while one writes in a chat. */
export type ComposerPanel = "emoji" | "voice" | "menu";

/**
 * Which panel is open. `toggle` is for the button of each: it opens the panel, or brings the keyboard
 * back. Whatever else closes the place, such as the back key, closes the panel too.
 */
export function useComposerPanel(input: RichInput, onOpen?: () => void) {
  const [chosen, choose] = useState<ComposerPanel>();
  const usesKeyboard = useSyncExternalStore(input.listenToKeyboard, () => input.usesKeyboard);
  const panel = usesKeyboard ? undefined : chosen;

  const isPlaceOpen = useStoreSelector((state) => state.uiMessagePage.chatFooterPanelVisible);
  useEffect(() => {
    if (!isPlaceOpen) input.usesKeyboard = true;
  }, [isPlaceOpen, input]);
  useEffect(() => () => visibleSet(false), []);

  const hasKeyboard = useKeyboardHeight().bottomInset > 0;
  useEffect(() => {
    // The next "back" is to leave the page.
    if (!hasKeyboard && input.usesKeyboard) input.blur();
  }, [hasKeyboard, input]);

  return {
    panel,
    toggle(tapped: ComposerPanel) {
      const isOpen = panel === tapped;
      if (!isOpen) onOpen?.();
      choose(tapped);
      if (tapped === "voice" && !isOpen) {
        input.usesKeyboard = false;
        input.blur();
      } else input.focus({ usesKeyboard: isOpen });
    },
    onFocusChange: (isFocused: boolean) => visibleSet(isFocused || !input.usesKeyboard),
  };
}

function visibleSet(visible: boolean): void {
  emit(new ChatFooterPanelVisibleSetAction({ visible }));
}
