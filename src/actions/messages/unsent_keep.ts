/** What I wrote and the server hasn't got outlives the app: the next start shows it as failed. */
import { memberStorage } from "~/api/secure_storage";
import { sameValue } from "~/base/value";
import { getMsg, isSessionRunning } from "~/store/entries/lookup";
import { isMsgDeleted } from "~/store/entries/msg_predicates";
import {
  type UnsentMsg,
  unsentMsgs,
  unsentMsgsRestore,
  unsentVersion,
} from "~/store/messages/msg_unsent";
import { currentState, onStoreReset, updateState } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { unsentCopiesFind } from "~/transfer";
import { keptMsgs, keptTexts } from "./kept_msgs";
import { msgReferencesFetch } from "./msg_receive";
import { UnsentCopies, uploadsKeep, uploadsTakeUp } from "./unsent_files";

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
  const found = await unsentCopiesFind();
  if (session.aborted) return;
  const unsent = Array.isArray(stored) ? stored.flatMap((texts) => msgTakeUp(texts, found)) : [];
  updateState((state) => unsentMsgsRestore(state, unsent));
  msgReferencesFetch(unsent.map(({ msg }) => msg));

  const copies = new UnsentCopies(found.keys());
  let kept: ReturnType<typeof msgKeep>[] = [];
  let texts = stored ?? [];
  const stop = storeEffect(unsentVersion, () => {
    const state = currentState();
    const deleted = kept.filter(({ msgId }) => isMsgDeleted(getMsg(state, msgId)));
    kept = unsentMsgs(state).map(msgKeep);
    copies.follow(
      kept.flatMap(({ files }) => files),
      deleted.flatMap(({ files }) => files),
    );
    const before = texts;
    texts = kept.map(({ texts }) => texts);
    if (!sameValue(texts, before)) void memberStorage.write(entryName, texts);
    return undefined;
  });
  session.addEventListener("abort", () => {
    stop();
    copies.end();
  });
}

/** A message as one text, and its uploads as another. */
function msgKeep({ msg, uploadList }: UnsentMsg) {
  const uploads = uploadList && uploadsKeep(uploadList);
  const texts = [...keptTexts([msg]), ...(uploads ? [uploads.text] : [])];
  return { msgId: msg.msgId, texts, files: uploads?.files ?? [] };
}

function msgTakeUp(texts: unknown, copies: ReadonlyMap<string, File>): UnsentMsg | [] {
  const [text, uploads] = [texts].flat();
  const [msg] = keptMsgs([text]);
  if (!msg) return [];
  return {
    msg,
    uploadList: typeof uploads === "string" ? uploadsTakeUp(uploads, copies) : undefined,
  };
}
