/*
 * Holds the two operations on favourites that the list page and the detail page share. Both take a
 * list and resolve to a boolean, by which the caller decides whether to end a selection, reload or
 * close. They touch no page themselves.
 */
import { FavoriteRemoveAction } from "~/actions/me/favorite";
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import type * as dto from "~/dto";
import { favoriteForwarded } from "~/store/me/favorite";
import { currentState } from "~/store/store";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { sendToChosen } from "~/widgets/lm_message_confirm_dialog/send_to_chosen";

const t = translator("pages.home.profile.profile_favorite");

/** Sends what they keep to chats and people. True once all have got it. */
export function favoritesForward(favorites: readonly dto.UserFavorite[]): Promise<boolean> {
  // Converts with the state at the moment of the call. A favourite for which there is nothing to
  // send yields undefined and drops out.
  const msgs = favorites.flatMap((each) => favoriteForwarded(currentState(), each) ?? []);
  // Undefined for an empty list, which is why the preview checks it besides the length. One
  // message is previewed itself; two or more are previewed by their favourite ids.
  const [only] = msgs;
  return sendToChosen({
    title: t("forward.title", "转发消息"),
    preview:
      only && msgs.length === 1
        ? { msg: only }
        : { msgIds: favorites.map(({ userFavoriteId }) => userFavoriteId) },
    // Hands out the messages made above, so what is sent matches what was converted before the
    // choice of receivers.
    msgs: () => msgs,
    sentText: t("merge_forward_msg_send.success", "转发成功"),
    failedText: t("merge_forward_msg_send.fail", "转发失败"),
  });
}

/** False when they are still there. */
export async function favoritesRemove(favorites: readonly dto.UserFavorite[]): Promise<boolean> {
  const isSure = await showConfirmDialog({
    title: t("user_favorite_remove.title", "移除收藏"),
    content: t(
      "user_favorite_remove.description",
      "移除操作不可恢复，是否确定将该内容从收藏中移除？",
    ),
    confirmText: t("common.remove", "移除"),
  });
  // Declining counts as not removed, and no request goes out.
  if (!isSure) return false;
  const userFavoriteIdList = favorites.map(({ userFavoriteId }) => userFavoriteId);
  const done = t("common.operation_success", "操作成功");
  // The success text is shown along with the request, and ok alone becomes the answer.
  return (await performAndTell(new FavoriteRemoveAction({ userFavoriteIdList }), { done })).ok;
}
