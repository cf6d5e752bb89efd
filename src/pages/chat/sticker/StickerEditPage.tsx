/*
 * Shows a group's stickers in a grid where they can be added, chosen, moved to the front or
 * removed, while a menu edits or deletes the group itself. The state in chosen sets the mode:
 * undefined is plain viewing with the menu, an array is arranging, with a save button, the
 * selection bar and a way back that ends it. The group is read from the store, so the grid follows
 * the record there and not a copy of its own.
 */
import { useState } from "react";
import { nav } from "~/base/nav";
import {
  iconDelete,
  iconEdit,
  iconSettings,
  iconStickerGroupArrange,
  iconStickOnTop,
} from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { favoriteGroupId, getStickerGroup } from "~/store/messages/sticker";
import { EmptyHint } from "~/widgets/EmptyHint";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import { SelectionBar } from "~/widgets/SelectionBar";
import { StickerAddButton } from "./StickerAddButton";
import styles from "./StickerEditPage.module.css";
import { StickerGrid } from "./StickerGrid";
import { StickerGroupTitle } from "./StickerGroupTitle";
import { StickerTile } from "./StickerTile";
import { stickerAdd } from "./sticker_add";
import {
  stickerGroupDelete,
  stickerGroupName,
  stickersMoveToFront,
  stickersRemove,
} from "./sticker_group_changes";

/**
 * From this count on the grid has no add button: with 499 stickers it is there, with 500 it isn't.
 */
const MOST_STICKERS = 500;

/** One of my groups of stickers, where they are put in order. */
export function StickerEditPage({ stickerGroupId }: { stickerGroupId: string }) {
  const { t } = useTranslation("pages.chat.sticker_edit");
  const entry = useEntry();
  // A group that isn't in the store is taken for an empty one, so the page can still render.
  const group =
    useStoreSelector((state) => getStickerGroup(state, stickerGroupId), [stickerGroupId]) ??
    dto.emptyOf(dto.UserStickerInfo_GroupSchema);
  const { stickerIdList } = group;
  // In the order in which they were chosen; absent while nothing is being arranged.
  const [chosen, choose] = useState<readonly string[]>();
  // The title, the bar and its actions go by this and not by chosen: with a, b and c chosen and b
  // gone from the group, a and c are left.
  const selection = chosen?.filter((id) => stickerIdList.includes(id)) ?? []; // some may have gone
  // A sticker put in goes last, and taking one out keeps the order of the rest. Before arranging
  // the selection is empty, so toggling a sticker then starts it with that one chosen.
  const toggle = (id: string) =>
    choose(selection.includes(id) ? selection.filter((each) => each !== id) : [...selection, id]);

  const count = stickerIdList.length;
  // Counts the selection if there is one, else gives the group's name and size: three stickers add
  // " (3)", none add nothing.
  const title =
    selection.length > 0
      ? t("selected_stickers", "已选择 ({{num}})", { variables: { num: selection.length } })
      : stickerGroupName(group) + (count > 0 ? ` (${count})` : "");
  const edit = () => nav.push("/chat/sticker/group/info", { stickerGroupId });

  const remove = async () => {
    // The page closes once the group is deleted, and stays if that didn't happen.
    if (await stickerGroupDelete(group)) nav.close(entry.id);
  };
  const menuShow = (button: HTMLElement) => {
    const arrange = {
      label: t("arrange_sticker_group", "整理表情包分组"),
      icon: iconStickerGroupArrange,
      // An empty array and not undefined, as it is the array that turns arranging on.
      onTap: () => choose([]),
    };
    // Arranging is offered just where there are stickers to arrange.
    return popupMenuShow(button, [
      ...(count > 0 ? [arrange] : []),
      { label: t("edit_sticker_group", "编辑表情包分组"), icon: iconEdit, onTap: edit },
      { label: t("delete_sticker_group", "删除表情包分组"), icon: iconDelete, onTap: remove },
    ]);
  };
  const menu = { label: t("menu", "管理"), icon: iconSettings, onTap: menuShow };
  const add = {
    label: t("add_sticker", "添加表情包"),
    onTap: () => void stickerAdd(stickerGroupId),
  };
  // Whoever doesn't wait for it may have ended this, or be choosing others by now.
  const chooseNone = () => choose((now) => (now === chosen ? [] : now));
  // Save and the way back both end here. Moving and removing have been done by their own buttons,
  // so this drops nothing but the selection.
  const endArranging = () => choose(undefined);
  const save = { label: t("common.save", "保存"), onTap: endArranging };

  return (
    <PageNavBar
      title={title}
      titleView={
        chosen || stickerGroupId === favoriteGroupId ? undefined : (
          <StickerGroupTitle title={title} onTap={edit} />
        )
      }
      onBack={chosen && endArranging}
      actions={[chosen ? save : menu]}
    >
      {count === 0 ? (
        <EmptyHint text={t("empty_sticker_list", "您未添加任何表情包")} button={add} />
      ) : (
        <div className={styles.grid}>
          <StickerGrid
            stickerIds={stickerIdList}
            first={count < MOST_STICKERS ? <StickerAddButton {...add} /> : undefined}
          >
            {(id) => (
              <StickerTile
                stickerId={id}
                isSelected={chosen && selection.includes(id)}
                onTap={() => toggle(id)}
              />
            )}
          </StickerGrid>
        </div>
      )}
      <SelectionBar
        isOpen={chosen !== undefined}
        actions={[
          {
            icon: iconStickOnTop,
            label: t("to_top", "移到最前"),
            disabled: selection.length === 0,
            // The selection is cleared after the change has succeeded, so a failed one leaves it
            // for another try. chooseNone comes from the same render as this handler and compares
            // with the array of that time, so a sticker toggled during the wait, which makes a new
            // array, keeps its selection.
            onTap: async () => {
              if (await stickersMoveToFront(group, selection)) chooseNone();
            },
          },
          {
            icon: iconDelete,
            label: t("common.delete", "删除"),
            disabled: selection.length === 0,
            // Clears as above. Ids that have left the group drop out of the selection by its
            // filter in any case.
            onTap: async () => {
              if (await stickersRemove(group, selection)) chooseNone();
            },
          },
        ]}
      />
    </PageNavBar>
  );
}
