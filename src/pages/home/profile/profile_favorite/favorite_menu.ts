/*
 * Shows the popup menu for one favourite at the point that was pressed. Jumping to the original
 * message is handled here, as it needs no more than two ids; the other three entries call back to
 * the page, which owns the selection and the list.
 */
import { MsgJumpAction } from "~/actions/messages/msg_paging";
import { translator } from "~/base/text";
import { iconDelete, iconMessage, iconPopupMenuChoose, iconPopupMenuForward } from "~/common/icons";
import type { Point } from "~/common/useLongPress";
import type * as dto from "~/dto";
import { emit } from "~/store/store";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";

/**
 * The callbacks take no argument, so the caller binds them to the favourite that it passes along.
 */
interface FavoriteMenuActions {
  readonly onForward: () => void;
  readonly onRemove: () => void;
  /** Begins to select several, with this one. */
  readonly onSelect: () => void;
}

const t = translator("pages.home.profile.profile_favorite.widgets.favorite_message_item");

/** What a long press on a favourite offers. */
export function favoriteMenuShow(
  at: Point,
  { userFavoriteBase }: dto.UserFavorite,
  { onForward, onRemove, onSelect }: FavoriteMenuActions,
): void {
  // These ids point at the original message in its chat, not at the favourite, which has an id of
  // its own.
  const { chatId, msgId } = userFavoriteBase.msg;
  const jump = () => emit(new MsgJumpAction({ chatId, msgId }));
  void popupMenuShow(at, [
    { icon: iconPopupMenuForward, label: t("common.forward", "转发"), onTap: onForward },
    { icon: iconMessage, label: t("find_in_chat", "跳转到消息"), onTap: jump },
    { icon: iconDelete, label: t("common.delete", "删除"), onTap: onRemove },
    { icon: iconPopupMenuChoose, label: t("selete_multiple", "多选"), onTap: onSelect },
  ]);
}
