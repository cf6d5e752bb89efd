/*
 * Shows one announcement whole, with its sender, its time and its text, or a notice in place of
 * the text if it was recalled. The data come from a hook by message id, and a tap on the sender
 * opens their card.
 */
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { AvatarImage } from "~/common/AvatarImage";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RecalledText } from "~/common/msg_render/RecalledText";
import { RenderOptions } from "~/common/msg_render/render_options";
import { scaledFontSize } from "~/common/scale";
import { useUserCard } from "~/common/UserCardTap";
import { msgGalleryPreviews } from "~/store/media/image_preview";
import type { UiMsg } from "~/store/records";
import { emit } from "~/store/store";
import { NameLines } from "~/widgets/NameLines";
import { TapRow } from "~/widgets/TapRow";
import styles from "./AnnouncementView.module.css";
import { useAnnouncement } from "./useAnnouncement";

/**
 * Opens the gallery on all pictures of the message, beginning at the tapped one. It stands outside
 * the component because it needs nothing but its arguments.
 */
const onClickImage = (msg: UiMsg, initialIndex: number) =>
  emit(new MediaGalleryOpenAction({ imagePreviewList: msgGalleryPreviews(msg), initialIndex }));

/** An announcement in full. */
export function AnnouncementView({ msgId }: { msgId: string }) {
  const shown = useAnnouncement(msgId);
  // Hooks must run in the same order on each render, so this one stands before the early return
  // and has to accept undefined ids.
  const openCard = useUserCard(shown?.senderId, shown?.chatId);
  // Draws nothing as long as the hook has no announcement to give.
  if (!shown) return null;
  const { msg, isRecalled, senderName, senderAvatar, profileId, time } = shown;
  return (
    <article>
      <TapRow onTap={openCard}>
        <AvatarImage whose="user" image={senderAvatar} size={scaledFontSize(48)} radius={4} />
        <NameLines name={senderName} detail={<span className={styles.time}>{time}</span>} />
      </TapRow>
      <div className={styles.text}>
        {isRecalled ? (
          <RecalledText />
        ) : (
          <MsgRender
            msg={msg}
            options={new RenderOptions({ profileId, collapsible: false, onClickImage })}
          />
        )}
      </div>
    </article>
  );
}
