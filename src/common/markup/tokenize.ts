import { textUrlSplit } from "./link";
import { unescapeTokenPayload } from "./token";

/** Kinds of pieces of a message text. */
export enum RenderMsgTextType {
  NEW_LINE = "RenderMsgTextType.NEW_LINE",
  SPACE = "RenderMsgTextType.SPACE",
  TEXT = "RenderMsgTextType.TEXT",
  IMAGE = "RenderMsgTextType.IMAGE",
  EMOJI = "RenderMsgTextType.EMOJI",
  MENTION = "RenderMsgTextType.MENTION",
  URL = "RenderMsgTextType.URL",
  GROUP_ANNOUNCEMENT = "RenderMsgTextType.GROUP_ANNOUNCEMENT",
}

export interface RenderMsgTextPiece {
  readonly type: RenderMsgTextType;
  /** The text itself; of a picture, emoji or mention its id. */
  readonly text: string;
}

const separator =
  /\{\{(?:attach:(?<IMAGE>[^}]+)|emoji:(?<EMOJI>[^}]+)|mention:(?<MENTION>[^}]+))\}\}|(?<NEW_LINE>\n+)|(?<SPACE> +)/g;

/** Cuts a message text into what is drawn, copied or edited piece by piece. */
export function msgTextTokenize(text = "", isGroupAnnouncement = false): RenderMsgTextPiece[] {
  const pieces: RenderMsgTextPiece[] = [];
  if (isGroupAnnouncement) pieces.push({ type: RenderMsgTextType.GROUP_ANNOUNCEMENT, text: "" });

  const addPlain = (plain: string) => {
    for (const { text, isUrl } of textUrlSplit(unescapeTokenPayload(plain))) {
      pieces.push({ type: isUrl ? RenderMsgTextType.URL : RenderMsgTextType.TEXT, text });
    }
  };

  let end = 0;
  for (const match of text.matchAll(separator)) {
    addPlain(text.slice(end, match.index));
    end = match.index + match[0].length;
    const found = Object.entries(match.groups ?? {}).find(([, value]) => value !== undefined);
    const [kind, value = ""] = found as [keyof typeof RenderMsgTextType, string];
    pieces.push({ type: RenderMsgTextType[kind], text: unescapeTokenPayload(value) });
  }
  addPlain(text.slice(end));
  return pieces;
}
