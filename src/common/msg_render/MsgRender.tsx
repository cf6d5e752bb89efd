/*
 * Chooses the component that draws a message and passes it the content that belongs to the
 * message's kind. Other components here call it both for whole messages and for inline summaries,
 * with RenderOptions telling the two apart. A renderer that throws is replaced by UnsupportedText,
 * so one bad message doesn't take its surroundings down. Callers often build new options on each
 * render, so the props are compared with `sameValue` instead of React's check by identity.
 */
import { type ComponentType, memo } from "react";
import { sameValue } from "~/base/value";
import { ErrorBoundary } from "~/common/ErrorBoundary";
import { isMsgDeleted, msgIsSystemNotice } from "~/store/entries/msg_predicates";
import { type ChatMsgKind, msgTraitsOf, type NoticeKind } from "~/store/messages/msg_kinds";
import { MsgRenderCard } from "./card/MsgRenderCard";
import { MsgRenderDriveCard } from "./MsgRenderDriveCard";
import { MsgRenderGroupCard } from "./MsgRenderGroupCard";
import { MsgRenderMergeForward } from "./MsgRenderMergeForward";
import { MsgRenderSticker } from "./MsgRenderSticker";
import { MsgRenderUserCard } from "./MsgRenderUserCard";
import { MsgSummary } from "./MsgSummary";
import { MsgRenderAudio } from "./media/MsgRenderAudio";
import { MsgRenderFile } from "./media/MsgRenderFile";
import { MsgRenderImage } from "./media/MsgRenderImage";
import { MsgRenderVideo } from "./media/MsgRenderVideo";
import { MsgRenderNotice } from "./notice/MsgRenderNotice";
import type { MsgContentProps, MsgRendererProps } from "./render_options";
import { MsgRenderRtcRoomCard } from "./rtc_room/MsgRenderRtcRoomCard";
import { MsgRenderText } from "./text/MsgRenderText";
import { UnsupportedText } from "./UnsupportedText";

/** What a message says, or its summary: the one way to draw a message anywhere in the app. */
export const MsgRender = memo(function MsgRender(props: MsgRendererProps) {
  const { content } = msgTraitsOf(props.msg);
  const Renderer = msgRendererFor(props);
  return (
    <ErrorBoundary subject={props.msg} fallback={<UnsupportedText {...props} />}>
      <Renderer {...props} content={content} />
    </ErrorBoundary>
  );
}, sameValue);

/**
 * Asks for an entry for each kind that isn't a notice, so a new kind doesn't compile until it has
 * a view, and a view must accept the content of its own kind.
 */
type Views = {
  readonly [Kind in Exclude<ChatMsgKind, NoticeKind>]: ComponentType<MsgContentProps<Kind>>;
};

/** Notices have one view for all, and each a line in `notice_text`. */
const views: Views = {
  text: MsgRenderText,
  groupAnnouncement: MsgRenderText,
  image: MsgRenderImage,
  video: MsgRenderVideo,
  audio: MsgRenderAudio,
  file: MsgRenderFile,
  sticker: MsgRenderSticker,
  userCard: MsgRenderUserCard,
  groupCard: MsgRenderGroupCard,
  mergeForward: MsgRenderMergeForward,
  rtcRoomCard: MsgRenderRtcRoomCard,
  rtcRoomInvitation: UnsupportedText,
  articleLink: UnsupportedText,
  location: UnsupportedText,
  vote: UnsupportedText,
  driveCard: MsgRenderDriveCard,
  card: MsgRenderCard,
  groupMemberJoinRequest: UnsupportedText,
};

/**
 * Once a view is looked up by a kind known only at run time, the compiler can't match it with its
 * content any more, hence `unknown`. The match rests on `msgTraitsOf` giving both kind and
 * content.
 */
type Renderer = ComponentType<MsgRendererProps & { readonly content: unknown }>;

/**
 * The first match wins. Deleted messages come before all else, and notices before the lookup
 * because `views` has no entry for them. An inline kind without a summary goes on to its own view,
 * which then has to heed `options.inline` itself.
 */
function msgRendererFor({ msg, options }: MsgRendererProps): Renderer {
  if (isMsgDeleted(msg)) return UnsupportedText;
  if (msgIsSystemNotice(msg)) return MsgRenderNotice;
  const { kind, traits } = msgTraitsOf(msg);
  if (options.inline && traits.summary) return MsgSummary;
  return (views[kind as keyof Views] as Renderer | undefined) ?? UnsupportedText;
}
