import { memo, type ReactNode, useMemo } from "react";
import { AvatarImage } from "~/common/AvatarImage";
import { useIsLargeType } from "~/common/appearance";
import { useEmoji } from "~/common/useEmoji";
import { useTranslation } from "~/common/useTranslation";
import { emojiDisplayName } from "~/store/entries/display_name";
import styles from "./LmEmojiGridView.module.css";
import { TileGrid, useColumns } from "./TileGrid";

interface LmEmojiGridViewProps {
  readonly emojiIds: readonly string[];
  /** Those used last, of which one row stands above all others. */
  readonly recentIds?: readonly string[];
  /** As many as fit, unless told. */
  readonly columns?: number;
  readonly showTitles?: boolean;
  readonly onTap: (emojiId: string) => void;
  /** Follows the last row. */
  readonly end?: ReactNode;
}

/** Emoji to choose from. It takes the room it is given, and scrolls. */
export function LmEmojiGridView(props: LmEmojiGridViewProps) {
  const { emojiIds, recentIds, showTitles = false, onTap, end } = props;
  const { t } = useTranslation("widgets.lm_emoji_grid_view.LmEmojiGridView");
  const fitting = useColumns(50, useIsLargeType() ? 7 : 8);
  const { columns = fitting } = props;
  const groups = useMemo(
    () => [
      {
        title: showTitles ? t("recent_used", "最近使用") : undefined,
        tiles: recentIds?.slice(0, columns) ?? [],
      },
      { title: showTitles ? t("default", "默认表情") : undefined, tiles: emojiIds },
    ],
    [emojiIds, recentIds, columns, showTitles, t],
  );
  return (
    <TileGrid groups={groups} columns={columns} end={end}>
      {(emojiId) => <EmojiTile emojiId={emojiId} onTap={onTap} />}
    </TileGrid>
  );
}

interface EmojiTileProps {
  readonly emojiId: string;
  readonly onTap: (emojiId: string) => void;
}

/** One emoji, about as large as its place. */
export const EmojiTile = memo(function EmojiTile({ emojiId, onTap }: EmojiTileProps) {
  const emoji = useEmoji(emojiId);
  return (
    <button
      type="button"
      className={styles.tile}
      aria-label={emojiDisplayName(emoji)}
      onClick={() => onTap(emojiId)}
    >
      <AvatarImage isCutOut image={emoji?.emojiImage} size="68%" />
    </button>
  );
});
