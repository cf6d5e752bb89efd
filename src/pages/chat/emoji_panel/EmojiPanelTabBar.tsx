import type { ReactNode } from "react";
import { AvatarImage } from "~/common/AvatarImage";
import { iconEmojiTabFaceSmile, iconEmojiTabFavorite } from "~/common/icons";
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

const size = scaledFontSize(28);

/** The emoji, and each of my groups of stickers by its picture. */
export function EmojiPanelTabBar({ groups, current, onSelect }: EmojiPanelTabBarProps) {
  const { t } = useTranslation("pages.chat.sticker_edit");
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
          <AvatarImage image={stickerGroupAvatar} size={size} />
        ),
    })),
  ];
  return (
    <div className={styles.bar} role="tablist">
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
  );
}
