import { base64Decode, base64Encode } from "@bufbuild/protobuf/wire";
import { secureStorageRead, secureStorageWrite } from "../api/secure_storage";
import * as dto from "../dto";
import {
  type ChatDraft,
  localDraftSet,
  localDrafts,
  localDraftsRestore,
} from "../store/chat_draft";
import { action } from "../store/event_bus";
import { isSessionRunning } from "../store/lookup";
import { UiMsg } from "../store/records";
import { currentState, onStoreReset, registerReducer, updateState } from "../store/store";
import { storeEffect } from "../store/store_effect";

/** What the composer of a chat holds when it is left, or when the member pauses. */
export class SetChatLocalDraftAction extends action<ChatDraft & { chatId: string }>() {}

export function chatDraftReducersRegister() {
  registerReducer(SetChatLocalDraftAction, async ({ chatId, ...draft }) => {
    const before = currentState();
    updateState((state) => localDraftSet(state, chatId, draft));
    if (currentState() !== before) await localDraftsKeep();
  });

  onStoreReset(
    storeEffect(isSessionRunning, (isRunning) => {
      if (isRunning) void keptDraftsTakeUp();
      return undefined;
    }),
  );
}

/** Drafts outlive the app on this device, each member's under their own name. */
const entryName = () => `lm.drafts.${currentState().profile.userId}`;

async function localDraftsKeep(): Promise<void> {
  const drafts = localDrafts(currentState());
  const stored = drafts.map((draft) => base64Encode(dto.encode(draft.toMsg())));
  await secureStorageWrite(entryName(), stored);
}

async function keptDraftsTakeUp(): Promise<void> {
  const stored = await secureStorageRead(entryName());
  if (!Array.isArray(stored)) return;
  const drafts = stored.map((text) => UiMsg.fromMsg(dto.decode(dto.MsgSchema, base64Decode(text))));
  updateState((state) => localDraftsRestore(state, drafts));
}
