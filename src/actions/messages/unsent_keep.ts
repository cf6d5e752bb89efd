/** What I wrote and the server hasn't got outlives the app: the next start shows it as failed. */
import { memberStorage } from "~/api/secure_storage";
import { sameValue } from "~/base/value";
import { isSessionRunning } from "~/store/entries/lookup";
import { unsentMsgs, unsentMsgsRestore } from "~/store/messages/msg_unsent";
import { currentState, onStoreReset, updateState } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { keptMsgs, keptTexts } from "./kept_msgs";
import { msgReferencesFetch } from "./msg_receive";

export function unsentKeep(): void {
  onStoreReset(
    storeEffect(isSessionRunning, (isRunning) => {
      if (!isRunning) return undefined;
      const session = new AbortController();
      void takeUpAndFollow(session.signal);
      return () => session.abort();
    }),
  );
}

async function takeUpAndFollow(session: AbortSignal): Promise<void> {
  const entryName = `lm.unsent.${currentState().profile.userId}`;
  const stored = await memberStorage.read(entryName);
  if (session.aborted) return;
  const msgs = keptMsgs(stored);
  updateState((state) => unsentMsgsRestore(state, msgs));
  msgReferencesFetch(msgs);

  let texts = keptTexts(msgs);
  const stop = storeEffect(unsentMsgs, (unsent) => {
    const before = texts;
    if (unsent) texts = keptTexts(unsent);
    if (!sameValue(texts, before)) void memberStorage.write(entryName, texts);
    return undefined;
  });
  session.addEventListener("abort", stop);
}
