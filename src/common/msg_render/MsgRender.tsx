import { type ComponentType, memo } from "react";
import { sameValue } from "~/base/value";
import { ErrorBoundary } from "~/common/ErrorBoundary";
import * as dto from "~/dto";
import { msgIsSystemNotice } from "~/store/entries/msg_predicates";
import { MsgRenderNotice } from "./notice/MsgRenderNotice";
import type { MsgRendererProps } from "./render_options";
import { MsgRenderText } from "./text/MsgRenderText";
import { UnsupportedText } from "./UnsupportedText";

/** What a message says, or its summary: the one way to draw a message anywhere in the app. */
export const MsgRender = memo(function MsgRender(props: MsgRendererProps) {
  const Renderer = msgRendererFor(props);
  return (
    <ErrorBoundary subject={props.msg} fallback={<UnsupportedText {...props} />}>
      <Renderer {...props} />
    </ErrorBoundary>
  );
}, sameValue);

/** A type that has none yet is told in words. */
const renderers: Partial<Record<dto.MsgType, ComponentType<MsgRendererProps>>> = {
  [dto.MsgType.TEXT]: MsgRenderText,
  [dto.MsgType.GROUP_ANNOUNCEMENT]: MsgRenderText,
};

function msgRendererFor({ msg }: MsgRendererProps): ComponentType<MsgRendererProps> {
  if (msgIsSystemNotice(msg)) return MsgRenderNotice;
  return renderers[msg.msgBase?.msgType ?? dto.MsgType.UNKNOWN_MSG] ?? UnsupportedText;
}
