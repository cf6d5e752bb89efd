/*
 * Ties the confirm button to the selector: count and waiting state come from the controller, and a
 * tap confirms.
 */
import { ConfirmButton } from "~/widgets/ConfirmButton";
import { useChatSelector } from "./chat_selector_controller";

/** In the bars of the selector's pages. */
export function ChatSelectorConfirmButton() {
  const { controller, chosen, isWaiting } = useChatSelector();
  return (
    <ConfirmButton count={chosen.length} isWaiting={isWaiting} onTap={() => controller.confirm()} />
  );
}
