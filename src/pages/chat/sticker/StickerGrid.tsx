import { type ReactNode, useEffect, useMemo } from "react";
import { StickersFetchAction } from "~/actions/records";
import { translate } from "~/base/text";
import { AvatarImage } from "~/common/AvatarImage";
import { useStoreSelector } from "~/common/useStoreSelector";
import { stickerDisplayName } from "~/store/entries/display_name";
import { getSticker } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import { TileGrid, useColumns } from "~/widgets/TileGrid";
import styles from "./StickerGrid.module.css";

interface StickerGridProps {
  readonly stickerIds: readonly string[];
  /** Stands before the stickers. */
  readonly first?: ReactNode;
  readonly children: (stickerId: string) => ReactNode;
}

const FIRST = "first";

/** The stickers of a group, as large a group as there is. It takes the room it is given, and scrolls. */
export function StickerGrid({ stickerIds, first, children }: StickerGridProps) {
  const columns = useColumns(80, 4);
  const hasFirst = first !== undefined;
  const groups = useMemo(
    () => [{ tiles: hasFirst ? [FIRST, ...stickerIds] : stickerIds }],
    [stickerIds, hasFirst],
  );
  useEffect(() => emit(new StickersFetchAction({ stickerIds })), [stickerIds]);
  return (
    <TileGrid groups={groups} columns={columns}>
      {(tile) => (tile === FIRST ? first : children(tile))}
    </TileGrid>
  );
}

/** A sticker by its id. Nothing shows before its record is here. */
export function StickerImage({ stickerId }: { stickerId: string }) {
  const sticker = useStoreSelector((state) => getSticker(state, stickerId), [stickerId]);
  if (!sticker) return null;
  const name = stickerDisplayName(sticker) || translate("common.msg_inline.sticker", "[动画表情]");
  return (
    <AvatarImage
      isCutOut
      image={sticker.stickerImage}
      size="100%"
      alt={name}
      className={styles.image}
    />
  );
}
