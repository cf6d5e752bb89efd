/** What a member does to a group of stickers. Each tells whether it was done, and else the member why not. */
import {
  StickerGroupDeleteAction,
  StickersMoveToFrontAction,
  StickersRemoveAction,
} from "~/actions/messages/sticker";
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import type * as dto from "~/dto";
import type { Action } from "~/store/event_bus";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

type Group = dto.UserStickerInfo_Group;
type Ids = readonly string[];

const t = translator("pages.chat.sticker_edit");

/** The favourites have no name of their own. */
export function stickerGroupName({ stickerGroupName }: Group): string {
  // With || an empty name gets the default title too, which ?? would let through as a blank.
  return stickerGroupName || t("title_default", "我的表情包");
}

/**
 * Runs at once, without the question that comes before both kinds of deletion.
 */
export function stickersMoveToFront({ stickerGroupId }: Group, stickerIds: Ids) {
  return isDone(new StickersMoveToFrontAction({ stickerGroupId, stickerIds }));
}

export async function stickersRemove({ stickerGroupId }: Group, stickerIds: Ids) {
  const isSure = await showConfirmDialog({
    title: t("confirm_delete", "删除确认"),
    content: t("confirm_delete_info", "删除后将不可恢复，确定删除吗?"),
    confirmText: t("common.delete", "删除"),
  });
  // When the member declines, && stops here and no action is made. The false that results looks
  // the same to the caller as a failed removal, so it can only mean "nothing was removed".
  return isSure && isDone(new StickersRemoveAction({ stickerGroupId, stickerIds }));
}

export async function stickerGroupDelete(group: Group): Promise<boolean> {
  // The name goes through stickerGroupName, so that a group without one is asked about by its
  // default title and not by empty quotes.
  const isSure = await showConfirmDialog({
    title: t("delete_sticker_group", "删除表情包分组"),
    content: t("confirm_to_delete", "你确定要删除这个名称为“{{stickerName}}”的表情包分组吗？", {
      variables: { stickerName: stickerGroupName(group) },
    }),
    confirmText: t("common.delete", "删除"),
  });
  const { stickerGroupId } = group;
  // Only deleting a group hands over a text for success; moving and removing stickers leave it
  // undefined.
  const done = t("delete_successful", "删除成功");
  return isSure && isDone(new StickerGroupDeleteAction({ stickerGroupId }), done);
}

async function isDone(action: Action, done?: string): Promise<boolean> {
  return (await performAndTell(action, { done })).ok;
}
