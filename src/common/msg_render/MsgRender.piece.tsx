/*
 * Lists the gallery's messages in their inline form, each behind a red mention mark and a sender's
 * name, to show how a prefix and a summary run together.
 */
import { styleToken } from "~/base/token";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { msgIds } from "~/gallery/talk";
import { getMsg } from "~/store/entries/lookup";
import { MsgRender } from "./MsgRender";
import { RenderOptions } from "./render_options";

function Summary({ msgId }: { msgId: string }) {
  const shown = useStoreSelector((state) => getMsg(state, msgId), [msgId]);
  const prefix = `${styleToken("[有人@我]", { red: true })} ${styleToken("张三: ")}`;
  // An id that the store doesn't know leaves its list item empty.
  return shown && <MsgRender msg={shown} options={new RenderOptions({ inline: true, prefix })} />;
}

export const piece = (
  <ul style={{ padding: 16, color: "var(--lm-color-text-3)", fontSize: scaledFontSize(12) }}>
    {msgIds.map((msgId) => (
      <li key={msgId}>
        <Summary msgId={msgId} />
      </li>
    ))}
  </ul>
);
