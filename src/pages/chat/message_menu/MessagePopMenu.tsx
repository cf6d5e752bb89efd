import { type CSSProperties, useState } from "react";
import { EmojiInfoLoadAction } from "~/actions/messages/emoji";
import { type NavEntry, nav } from "~/base/nav";
import { useIsLargeType } from "~/common/appearance";
import { frameRect } from "~/common/frame";
import type { Point } from "~/common/useLongPress";
import { useStoreSelector } from "~/common/useStoreSelector";
import { emit } from "~/store/store";
import { LmEmojiGridView } from "~/widgets/LmEmojiGridView";
import { type MessageMenuEntry, MessageMenuGrid } from "./MessageMenuGrid";
import styles from "./MessagePopMenu.module.css";
import { ReactionPicker } from "./ReactionPicker";

interface MessageMenuOptions {
  readonly entries: readonly MessageMenuEntry[];
  /** Absent where nobody may react. */
  readonly onReaction?: (emojiId: string) => void;
}

/** So much of a message stays in view above or below the finger. */
const CLEAR_PX = 60;

/**
 * Opens the menu of a message next to the finger that holds it, and as far as possible clear of its
 * `bubble`. What is chosen runs once the menu has closed.
 */
export function messageMenuShow(
  { x, y }: Point,
  bubble: DOMRect,
  options: MessageMenuOptions,
): void {
  const { left, top, height } = frameRect();
  const opensDown = y - top <= height / 2;
  const edge = opensDown
    ? Math.min(bubble.bottom, y + CLEAR_PX)
    : Math.max(bubble.top, y - CLEAR_PX);
  const close = (run?: () => void) => {
    nav.close(opened.id);
    run?.();
  };
  const at = { x: x - left, y: edge - top };
  const opened: NavEntry = nav.show("popup", {
    view: <MessagePopMenu {...options} at={at} opensDown={opensDown} close={close} />,
  });
  if (options.onReaction) emit(new EmojiInfoLoadAction());
}

interface MessagePopMenuProps extends MessageMenuOptions {
  /** Where it begins, within the frame. */
  readonly at: Point;
  readonly opensDown: boolean;
  readonly close: (run?: () => void) => void;
}

function MessagePopMenu({ entries, onReaction, at, opensDown, close }: MessagePopMenuProps) {
  const emojiIds = useStoreSelector((state) => state.emoji.initIdList, []) ?? [];
  const [isExpanded, setExpanded] = useState(false);
  const columns = useIsLargeType() ? 6 : 7;
  const react = (emojiId: string) => close(() => onReaction?.(emojiId));
  const place = { "--x": `${at.x}px`, "--y": `${at.y}px` } as CSSProperties;
  return (
    // biome-ignore lint/a11y: the back key does the same
    <div className={styles.outside} onClick={() => close()}>
      {/* biome-ignore lint/a11y: it only keeps taps from the ground */}
      <div
        className={opensDown ? styles.down : styles.up}
        style={place}
        role="menu"
        data-expanded={isExpanded || undefined}
        onClick={(event) => event.stopPropagation()}
      >
        {onReaction && (
          <ReactionPicker
            columns={columns}
            isExpanded={isExpanded}
            onExpand={() => setExpanded(!isExpanded)}
            onTap={react}
          />
        )}
        {onReaction && <hr className={styles.line} />}
        {isExpanded && emojiIds.length > 0 ? (
          <LmEmojiGridView emojiIds={emojiIds} columns={columns} onTap={react} />
        ) : (
          <MessageMenuGrid entries={entries} onChoose={({ onTap }) => close(onTap)} />
        )}
      </div>
    </div>
  );
}
