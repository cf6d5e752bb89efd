/*
 * Draws a scrolling row with a button for a new group, then a tab for the emoji and one for each
 * sticker group. It keeps no choice of its own: `current` marks the tab and `onSelect` reports a
 * tap by position. On mount it scrolls to the marked tab.
 */
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { nav } from "~/base/nav";
import { AvatarImage } from "~/common/AvatarImage";
import { IconButton } from "~/common/IconButton";
import { iconEmojiTabFaceSmile, iconEmojiTabFavorite, iconPlus } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { favoriteGroupId } from "~/store/messages/sticker";
import styles from "./EmojiPanelTabBar.module.css";

interface EmojiPanelTabBarProps {
  readonly groups: readonly dto.UserStickerInfo_Group[];
  readonly current: number;
  readonly onSelect: (tab: number) => void;
}

/**
 * Shared by the tab pictures and the add button, so that they line up.
 */
const size = scaledFontSize(28);

/** The way to a new group of stickers, the emoji, and each of my groups of stickers by its picture. */
export function EmojiPanelTabBar({ groups, current, onSelect }: EmojiPanelTabBarProps) {
  const { t } = useTranslation("pages.chat.sticker_edit");
  const bar = useRef<HTMLDivElement>(null);
  // A layout effect runs before the browser paints, so the bar does not visibly jump. With no
  // dependencies it runs on mount and leaves the bar alone when another tab is chosen later.
  useLayoutEffect(() => {
    // Among many groups, the one that was open last time may be far along.
    const tab = bar.current?.querySelector<HTMLElement>("[aria-selected=true]");
    // Aims the left edge of the tab at the middle of the bar: at offset 600 in a bar 360 wide it
    // scrolls to 420. For an early tab the result is negative, which the browser takes as 0.
    if (tab) bar.current?.scrollTo(tab.offsetLeft - bar.current.clientWidth / 2, 0);
  }, []);
  // The position in this array is the number given to `onSelect`, so the emoji must stay first and
  // the groups must keep the order in which the panel lays out its pages.
  const tabs: { key: string; name: string; picture: ReactNode }[] = [
    {
      key: "emoji",
      name: t("common.emoji", "表情"),
      picture: <LmIcon icon={iconEmojiTabFaceSmile} size={size} />,
    },
    ...groups.map(({ stickerGroupId: key, stickerGroupName, stickerGroupAvatar }) => ({
      key,
      name: stickerGroupName || t("title_default", "我的表情包"),
      picture:
        key === favoriteGroupId ? (
          <LmIcon icon={iconEmojiTabFavorite} size={size} />
        ) : (
          <AvatarImage isCutOut image={stickerGroupAvatar} size={size} />
        ),
    })),
  ];
  return (
    <div ref={bar} className={styles.bar}>
      <GroupAddButton />
      <div className={styles.tabs} role="tablist">
        {tabs.map(({ key, name, picture }, tab) => (
          <button
            key={key}
            type="button"
            role="tab"
            className={styles.tab}
            aria-label={name}
            aria-selected={tab === current}
            onClick={() => onSelect(tab)}
          >
            {picture}
          </button>
        ))}
      </div>
    </div>
  );
}

/**
 * Stands outside the tab list and so takes no tab number; it opens a page and leaves the current
 * tab as it is.
 */
function GroupAddButton() {
  const { t } = useTranslation("pages.chat.sticker_group_info");
  return (
    <IconButton
      className={styles.tab}
      icon={iconPlus}
      size={size}
      label={t("add_sticker_group", "添加表情包分组")}
      onTap={() => nav.push("/chat/sticker/group/info", {})}
    />
  );
}
