/*
 * Shows every message of the gallery's sample talk in one list. Each row reads its message from
 * the store by id and draws system notices with MsgRender directly, because
 * ChatContentMessageItemBody is meant for the other messages.
 */
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { chatId, msgIds } from "~/gallery/talk";
import { getMsg } from "~/store/entries/lookup";
import { msgIsSystemNotice } from "~/store/entries/msg_predicates";
import { ChatContentMessageItemBody } from "./ChatContentMessageItemBody";

function Row({ msgId }: { msgId: string }) {
  const shown = useStoreSelector((state) => getMsg(state, msgId), [msgId]);
  // An id that the store doesn't know leaves its list item empty.
  if (!shown) return null;
  return msgIsSystemNotice(shown) ? (
    <MsgRender msg={shown} options={new RenderOptions({ profileId: "me" })} />
  ) : (
    <ChatContentMessageItemBody chatId={chatId} msgId={msgId} />
  );
}

export const piece = (
  <ul style={{ display: "grid", gap: 16, padding: 12 }}>
    {msgIds.map((msgId) => (
      <li key={msgId}>
        <Row msgId={msgId} />
      </li>
    ))}
  </ul>
);
