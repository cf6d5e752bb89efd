/*
 * Draws one kept message with its source line and time, for the list as well as for the detail
 * page. The favourite is turned into a message that the chat renderer understands, and the render
 * options tell that renderer what taps on pictures, group cards and meeting cards do. Names of
 * sender and chat come from the store.
 */
import { useMemo } from "react";
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { LiveTimeText } from "~/common/LiveTimeText";
import { ChatContentMessageContent } from "~/common/msg_render/ChatContentMessageContent";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { chatDisplayName, userDisplayName } from "~/store/entries/display_name";
import { getChat, getUser } from "~/store/entries/lookup";
import { favoriteMsg } from "~/store/me/favorite";
import { copiedMediaGallery } from "~/store/media/image_preview";
import type { UiMsg, VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { meetingCardJoin } from "~/widgets/call/meeting_sheet";
import { groupCardJoin } from "~/widgets/group_join/join_group";
import styles from "./FavoriteContent.module.css";

interface FavoriteContentProps {
  /**
   * The one that is drawn. The list below matters just for the gallery.
   */
  readonly favorite: dto.UserFavorite;
  /** All whose pictures can be looked through together. */
  readonly favorites: readonly dto.UserFavorite[];
}

/** The message, who wrote it, where and when. */
export function FavoriteContent({ favorite, favorites }: FavoriteContentProps) {
  const { t } = useTranslation("pages.home.profile.profile_favorite.widgets.favorite_message_item");
  const { msg } = favorite.userFavoriteBase;
  // The selector closes over msg, hence the dependency. Should it yield nothing, the source line
  // falls back to two empty names.
  const names = useStoreSelector((state) => sourceNames(state, msg), [msg]);
  // Keeps the same message object from render to render as long as the favourite is the same one.
  const uiMsg = useMemo(() => favoriteMsg(favorite), [favorite]);
  const options = useMemo(() => {
    // The gallery is put together at the tap and not at render: then the whole list is converted,
    // and msgId with index says which picture was meant.
    const onClickImage = ({ msgId }: UiMsg, index: number) =>
      emit(
        new MediaGalleryOpenAction(copiedMediaGallery(favorites.map(favoriteMsg), msgId, index)),
      );
    // Depends on the list alone, since the picture handler closes over it. A stale list here would
    // open a gallery with outdated pictures.
    return new RenderOptions({
      showBorder: true,
      onClickImage,
      onGroupCard: groupCardJoin,
      onMeetingCard: meetingCardJoin,
    });
  }, [favorites]);
  return (
    <>
      <div className={styles.content}>
        <ChatContentMessageContent msg={uiMsg} options={options} />
      </div>
      <p className={styles.source}>
        <span>
          {t("source", "{{userName}} 来自 {{chatName}}", {
            variables: names ?? { userName: "", chatName: "" },
          })}
        </span>
        <time>
          <LiveTimeText timestamp={msg.msgCreatedAt} dateOnly withTime />
        </time>
      </p>
    </>
  );
}

/**
 * Looks sender and chat up by the ids that the favourite holds, so the names are those in the
 * store now, not ones kept along with the message.
 */
function sourceNames(state: VamuxContext, { senderId, chatId }: dto.UserFavoriteBase_Msg) {
  return {
    userName: userDisplayName(getUser(state, senderId), undefined, false),
    chatName: chatDisplayName(state, getChat(state, chatId)),
  };
}
