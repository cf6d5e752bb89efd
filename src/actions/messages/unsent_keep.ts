/** What I wrote and the server hasn't got outlives the app: the next start shows it as failed. */
import { memberStorage } from "~/api/secure_storage";
import { sameValue } from "~/base/value";
import { platform } from "~/platform";
import { getMsg, isSessionRunning } from "~/store/entries/lookup";
import { isMsgDeleted } from "~/store/entries/msg_predicates";
import {
  type UnsentMsg,
  unsentMsgs,
  unsentMsgsRestore,
  unsentVersion,
} from "~/store/messages/msg_unsent";
import { currentState, updateState } from "~/store/store";
import { sessionEffect, storeEffect } from "~/store/store_effect";
import { unsentCopiesFind } from "~/transfer";
import { keptMsgs, keptTexts } from "./kept_msgs";
import { msgReferencesFetch } from "./msg_receive";
import { UnsentCopies, uploadsKeep, uploadsTakeUp } from "./unsent_files";

export function unsentKeep(): void {
  sessionEffect(isSessionRunning, (isRunning) => {
    if (!isRunning) return;
    const session = new AbortController();
    void takeUpAndFollow(session.signal);
    return () => session.abort();
  });
}

/** Each window of the app has a list of its own, or it would call failed what another one is sending. */
const listEnds = ["", ".2", ".3", ".4"];

async function takeUpAndFollow(session: AbortSignal): Promise<void> {
  const { userId } = currentState().profile;
  const lists = listEnds.map((end) => `lm.unsent.${userId}${end}`);
  const free = await platform.freeNameTake(lists, session);
  const [own, ...left] = free;
  if (!own) return; // nobody writes in so many windows
  const stored = await Promise.all(free.map((list) => memberStorage.read(list)));
  const found = await unsentCopiesFind();
  if (session.aborted) return;
  const unsent = stored
    .flatMap((msgs) => (Array.isArray(msgs) ? msgs : []))
    .flatMap((texts) => msgTakeUp(texts, found));
  updateState((state) => unsentMsgsRestore(state, unsent));
  msgReferencesFetch(unsent.map(({ msg }) => msg));

  const isOnlyWindow = free.length === lists.length;
  const copies = new UnsentCopies(isOnlyWindow ? found.keys() : []);
  let kept: ReturnType<typeof msgKeep>[] = [];
  let texts = stored[0] ?? [];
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
    if (!sameValue(texts, before)) void memberStorage.write(own, texts);
  });
  // What they held is in this one's by now.
  for (const list of left) void memberStorage.remove(list);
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
