/*
 * Stacks a tab bar, a handle and the pages that the tabs stand for: the emoji keyboard first, then
 * one grid for each sticker group. The open tab belongs to the caller: a tap goes out through
 * `onTab` and has an effect here once it returns as `tab`. Emoji go straight into `input`, while a
 * chosen sticker is handed out by its id.
 */
import { useEffect } from "react";
import { StickerInfoLoadAction } from "~/actions/messages/sticker";
import { useStoreSelector } from "~/common/useStoreSelector";
import { emit } from "~/store/store";
import { PanelHandle } from "~/widgets/keyboard_place/PanelHandle";
import { EmojiKeyboard } from "~/widgets/rich_input/EmojiKeyboard";
import type { RichInput } from "~/widgets/rich_input/RichInput";
import { TabPanel } from "~/widgets/TabPanel";
import styles from "./ChatFooterEmojiPanel.module.css";
import { EmojiPanelTabBar } from "./EmojiPanelTabBar";
import { StickerGridPanel } from "./StickerGridPanel";

interface ChatFooterEmojiPanelProps {
  readonly input: RichInput;
  /** 0 for emoji, and from 1 on my groups of stickers. */
  readonly tab: number;
  readonly onTab: (tab: number) => void;
  readonly onSticker: (stickerId: string) => void;
}

/** Emoji to write with, and stickers to send. */
export function ChatFooterEmojiPanel(props: ChatFooterEmojiPanelProps) {
  const { input, tab, onTab, onSticker } = props;
  const groups = useStoreSelector((state) => state.profile.userStickerInfo?.stickerGroupList) ?? [];
  // With two groups the last tab is 2, so a remembered 3 shows 2. Before the groups are there, any
  // tab shows as 0, the emoji; `tab` itself stays untouched and counts again once they arrive.
  const current = Math.min(tab, groups.length); // one may be gone
  useEffect(() => emit(new StickerInfoLoadAction()), []);
  return (
    <>
      <EmojiPanelTabBar groups={groups} current={current} onSelect={onTab} />
      <PanelHandle />
      <div className={styles.pages}>
        <TabPanel isCurrent={current === 0}>
          <EmojiKeyboard input={input} />
        </TabPanel>
        {groups.map((group, index) => (
          <TabPanel key={group.stickerGroupId} isCurrent={current === index + 1}>
            <StickerGridPanel group={group} onSticker={onSticker} />
          </TabPanel>
        ))}
      </div>
    </>
  );
}
