import { useSyncExternalStore } from "react";
import { Listeners } from "~/base/listeners";
import { record } from "~/base/record";
import { type ChatSelectorItem, hasItem, itemKey } from "~/widgets/item_cell/item";
import { useController, useIsOnTop } from "~/widgets/navigator/entry";
import type { ChatSelectorOptions } from "./chat_select";

class ChatSelectorState extends record("ChatSelectorState", {
  /** Taps choose several, who are then confirmed. Otherwise a tap is the choice. */
  multiple: false,
  chosen: [] as readonly ChatSelectorItem[],
  isConfirming: false,
  isDone: false,
}) {}

/** What is chosen, for all pages of the selector. */
export class ChatSelectorController {
  state: ChatSelectorState;
  private readonly listeners = new Listeners();
  readonly listen = this.listeners.add;

  constructor(readonly options: ChatSelectorOptions) {
    const { multiple = false, selected = [] } = options;
    this.state = new ChatSelectorState({ multiple, chosen: selected });
  }

  /** Each mode begins with nobody chosen. */
  setMultiple(multiple: boolean): void {
    this.change({ multiple, chosen: [] });
  }

  /** A tap on an entry, or on the picture of a chosen one. */
  choose(item: ChatSelectorItem): void {
    const { multiple, chosen, isConfirming } = this.state;
    if (isConfirming || hasItem(this.options.fixed, item)) return;
    if (!multiple) {
      this.change({ chosen: [item] });
      void this.confirm();
      return;
    }
    const { maxCount = 0 } = this.options;
    if (hasItem(chosen, item)) {
      this.change({ chosen: chosen.filter((each) => itemKey(each) !== itemKey(item)) });
    } else if (maxCount === 0 || chosen.length < maxCount) {
      this.change({ chosen: [...chosen, item] });
    }
  }

  async confirm(): Promise<void> {
    const { chosen, isConfirming } = this.state;
    if (isConfirming) return;
    this.change({ isConfirming: true });
    let left = chosen;
    try {
      left = (await this.options.onConfirm?.(chosen)) ?? [];
    } finally {
      this.change(left.length > 0 ? { chosen: left, isConfirming: false } : { isDone: true });
    }
  }

  private change(changes: Partial<ChatSelectorState>): void {
    this.state = this.state.with(changes);
    this.listeners.tell();
  }
}

export function useChatSelector() {
  const controller = useController("/common/chat_selector", ChatSelectorController);
  const state = useSyncExternalStore(controller.listen, () => controller.state);
  // As long as a dialog asks something, it is the member who is waited for.
  const isWaiting = useIsOnTop() && state.isConfirming;
  return { controller, options: controller.options, ...state, isWaiting };
}
