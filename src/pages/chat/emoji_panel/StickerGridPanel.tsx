/*
 * Shows one sticker group as a grid of buttons, or a hint when it has no stickers. A tap on a
 * sticker hands its id to the caller, and nothing is sent from here. Both views offer the same way
 * to the page where the group is edited.
 */
import { memo } from "react";
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { StickerAddButton } from "~/pages/chat/sticker/StickerAddButton";
import { StickerGrid, StickerImage } from "~/pages/chat/sticker/StickerGrid";
import { EmptyHint } from "~/widgets/EmptyHint";
import styles from "./StickerGridPanel.module.css";

interface StickerGridPanelProps {
  readonly group: dto.UserStickerInfo_Group;
  /**
   * `memo` compares this by reference, so a caller that passes a new function on each render makes
   * the grid render again too.
   */
  readonly onSticker: (stickerId: string) => void;
}

/** The stickers of a group to choose from, and the way to where they are put in order, which a full one has too. */
export const StickerGridPanel = memo(function StickerGridPanel(props: StickerGridPanelProps) {
  const { group, onSticker } = props;
  const { stickerGroupId, stickerIdList } = group;
  const { t } = useTranslation("pages.chat.widgets.chat_footer.chat_footer_emoji_panel");
  // One label and one action for two places: the button of the empty hint and the first cell of
  // the grid.
  const add = {
    label: t("add_sticker", "去添加"),
    onTap: () => nav.push("/chat/sticker/edit", { stickerGroupId }),
  };
  if (stickerIdList.length === 0) {
    return <EmptyHint text={t("sticker_list_empty", "暂无表情包")} button={add} />;
  }
  return (
    <div className={styles.grid}>
      <StickerGrid stickerIds={stickerIdList} first={<StickerAddButton {...add} />}>
        {(stickerId) => (
          <button type="button" className={styles.sticker} onClick={() => onSticker(stickerId)}>
            <StickerImage stickerId={stickerId} />
          </button>
        )}
      </StickerGrid>
    </div>
  );
});
