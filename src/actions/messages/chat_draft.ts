import { memberStorage } from "~/api/secure_storage";
import { sameValue } from "~/base/value";
import { platform } from "~/platform";
import {
  type ChatDraft,
  type Drafts,
  draftsByChat,
  localDraftSet,
  localDrafts,
  localDraftsTake,
} from "~/store/chat_list/chat_draft";
import { isSessionRunning } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { UiMsg } from "~/store/records";
import { currentState, onStoreReset, registerReducer, updateState } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";
import { keptMsgs, keptTexts } from "./kept_msgs";

/** What the composer of a chat holds when it is left, or when the member pauses, and what it held before. */
export class SetChatLocalDraftAction extends action<
  ChatDraft & { chatId: string; before?: UiMsg }
>() {}

export function chatDraftReducersRegister() {
  const kept = new KeptDrafts();
  onStoreReset(() => kept.end());

  registerReducer(SetChatLocalDraftAction, async ({ chatId, before, ...draft }) => {
    const former = currentState();
    updateState((state) => localDraftSet(state, chatId, draft, before));
    if (currentState() !== former) await kept.exchange();
  });

  sessionEffect(isSessionRunning, (isRunning) => {
    if (!isRunning) return;
    void kept.exchange();
    return kept.listen();
  });
}

/** Drafts outlive the app on this device, each member's under their own name. All its windows share them. */
class KeptDrafts {
  /** As this window has last read or written them. */
  private known: Drafts = new Map();
  private isOver = false;

  private get entryName(): string {
    return `lm.drafts.${currentState().profile.userId}`;
  }

  /** Phones don't tell everything to a window that is out of view, so it looks again when it comes back. */
  listen(): () => void {
    const ends = [
      memberStorage.listen(this.entryName, () => void this.exchange()),
      platform.listenToForeground((inForeground) => {
        if (inForeground) void this.exchange();
      }),
    ];
    return () => {
      for (const end of ends) end();
    };
  }

  /** Takes up what other windows have changed, and stores what was changed in this one. */
  exchange(): Promise<void> {
    const { entryName } = this;
    return platform.inTurn(entryName, async () => {
      const stored = draftsByChat(keptMsgs(await memberStorage.read(entryName)).map(UiMsg.fromMsg));
      if (this.isOver) return;
      updateState((state) => localDraftsTake(state, this.known, stored));
      this.known = stored;

      const drafts = localDrafts(currentState());
      if (sameValue(drafts, stored)) return;
      const texts = keptTexts([...drafts.values()].map((draft) => draft.toMsg()));
      if (await memberStorage.write(entryName, texts)) this.known = drafts;
    });
  }

  end(): void {
    this.isOver = true;
  }
}
