/*
 * Opens a popup with a grid of emoji from the store and resolves with the tapped id, or with
 * `undefined` after a tap beside it.
 */
import { type NavEntry, nav } from "~/base/nav";
import { useStoreSelector } from "~/common/useStoreSelector";
import { LmEmojiGridView } from "~/widgets/LmEmojiGridView";
import styles from "./emoji_pick.module.css";
import { type Anchor, PopupPanel } from "./PopupPanel";

/** Offers the organisation's emoji beside something; `undefined` when none was taken. */
export function emojiPick(anchor: Anchor): Promise<string | undefined> {
  // May name `opened` before it is set, as it runs only on a later tap.
  const close = (emojiId?: string) => nav.close(opened.id, emojiId);
  const opened: NavEntry<string> = nav.show<string>("popup", {
    view: (
      <PopupPanel anchor={anchor} className={styles.panel} onDismiss={() => close()}>
        <Emojis onTap={close} />
      </PopupPanel>
    ),
  });
  return opened.result;
}

function Emojis({ onTap }: { onTap: (emojiId: string) => void }) {
  // Draws an empty grid until the store has a list.
  const emojiIds = useStoreSelector(({ emoji }) => emoji.initIdList) ?? [];
  return <LmEmojiGridView emojiIds={emojiIds} columns={7} onTap={onTap} />;
}
