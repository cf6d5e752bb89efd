import { type ReactNode, useContext } from "react";
import { MsgBubble } from "./MsgBubble";
import { ReactionsContext } from "./reactions";

interface MsgMediaFrameProps {
  readonly isMine: boolean;
  readonly children: ReactNode;
}

/** A picture stands alone, until there are reactions to go into one bubble with it. */
export function MsgMediaFrame({ isMine, children }: MsgMediaFrameProps) {
  const hasReactions = Boolean(useContext(ReactionsContext));
  return hasReactions ? <MsgBubble isMine={isMine}>{children}</MsgBubble> : children;
}
