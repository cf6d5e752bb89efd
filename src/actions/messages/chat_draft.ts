import { memberStorage } from "~/api/secure_storage";
import {
  type ChatDraft,
  localDraftSet,
  localDrafts,
  localDraftsRestore,
} from "~/store/chat_list/chat_draft";
import { isSessionRunning } from "~/store/entries/lookup";
import { action } from "~/store/event_bus";
import { UiMsg } from "~/store/records";
import { currentState, registerReducer, updateState } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";
import { keptMsgs, keptTexts } from "./kept_msgs";

/** What the composer of a chat holds when it is left, or when the member pauses. */
export class SetChatLocalDraftAction extends action<ChatDraft & { chatId: string }>() {}

export function chatDraftReducersRegister() {
  registerReducer(SetChatLocalDraftAction, async ({ chatId, ...draft }) => {
    const before = currentState();
    updateState((state) => localDraftSet(state, chatId, draft));
    if (currentState() !== before) await localDraftsKeep();
  });

  sessionEffect(isSessionRunning, (isRunning) => {
    if (isRunning) void keptDraftsTakeUp();
  });
}

/** Drafts outlive the app on this device, each member's under their own name. */
const entryName = () => `lm.drafts.${currentState().profile.userId}`;

async function localDraftsKeep(): Promise<void> {
  const drafts = localDrafts(currentState()).map((draft) => draft.toMsg());
  await memberStorage.write(entryName(), keptTexts(drafts));
}

async function keptDraftsTakeUp(): Promise<void> {
  const drafts = keptMsgs(await memberStorage.read(entryName())).map(UiMsg.fromMsg);
  updateState((state) => localDraftsRestore(state, drafts));
}
