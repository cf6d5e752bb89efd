import { type ComponentType, memo } from "react";
import { sameValue } from "~/base/value";
import { ErrorBoundary } from "~/common/ErrorBoundary";
import * as dto from "~/dto";
import { isMsgDeleted, msgIsSystemNotice } from "~/store/entries/msg_predicates";
import type { ChatMsgKind, NoticeKind } from "~/store/messages/msg_kinds";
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

type Views = {
  readonly [Kind in Exclude<ChatMsgKind, NoticeKind>]: ComponentType<MsgRendererProps>;
};

/** Notices have one view for all, and each a line in `notice_text`. */
const views: Views = {
  text: MsgRenderText,
  groupAnnouncement: MsgRenderText,
  image: UnsupportedText,
  video: UnsupportedText,
  audio: UnsupportedText,
  file: UnsupportedText,
  sticker: UnsupportedText,
  userCard: UnsupportedText,
  groupCard: UnsupportedText,
  mergeForward: UnsupportedText,
  rtcRoomCard: UnsupportedText,
  rtcRoomInvitation: UnsupportedText,
  articleLink: UnsupportedText,
  location: UnsupportedText,
  vote: UnsupportedText,
  driveCard: UnsupportedText,
  card: UnsupportedText,
  groupMemberJoinRequest: UnsupportedText,
};

function msgRendererFor({ msg }: MsgRendererProps): ComponentType<MsgRendererProps> {
  if (isMsgDeleted(msg)) return UnsupportedText;
  if (msgIsSystemNotice(msg)) return MsgRenderNotice;
  const kind = dto.msgBodyOf(msg)?.case;
  return views[kind as keyof Views] ?? UnsupportedText;
}
