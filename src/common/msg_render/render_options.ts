import { optional, record } from "~/base/record";
import type * as dto from "~/dto";
import type { UiMsg } from "~/store/records";

/** How a message is drawn. It takes the size and colour of its text from what it stands in. */
export class RenderOptions extends record("RenderOptions", {
  /** A summary for lists and quotes, which reacts to no taps. */
  inline: false,
  /** Stands before the summary: markup, so names from outside go through `styleToken`. */
  prefix: "",
  /** Of the summary, which has one unless told otherwise. */
  maxLine: 1,
  /** Who looks at it. */
  profileId: "",
  isSentByMyself: false,
  /** Long texts show their beginning and a button for the rest. */
  collapsible: true,
  /** Cards get a thin line around them, for pages as white as they are. */
  showBorder: false,
  /** Of a picture or video that is a message by itself, in pixels. */
  longestSide: 300,
  /** Someone tapped a picture inside the message. */
  onClickImage: optional<(msg: UiMsg, index: number) => void>(),
  /** Someone who isn't in it tapped the card of a group. */
  onGroupCard: optional<(card: dto.MsgGroupCard) => void>(),
  /** Someone wants to join the meeting of a card. */
  onMeetingCard: optional<(card: dto.MsgRtcRoomCard) => void>(),
}) {}

export interface MsgRendererProps {
  readonly msg: UiMsg;
  readonly options: RenderOptions;
}

/** For the view of one kind of message, which also gets what such a message holds. */
export interface MsgContentProps<Kind extends dto.MsgKind> extends MsgRendererProps {
  readonly content: dto.MsgContents[Kind];
}
