/*
 * Draws an announcement as a row with the sender's picture, name, time and a short form of the
 * text. It gets its data from the same hook as the full view, and passes the message id on to the
 * detail page.
 */
import { nav } from "~/base/nav";
import { AvatarImage } from "~/common/AvatarImage";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RecalledText } from "~/common/msg_render/RecalledText";
import { RenderOptions } from "~/common/msg_render/render_options";
import { scaledFontSize } from "~/common/scale";
import { TapRow } from "~/widgets/TapRow";
import styles from "./GroupAnnouncementItem.module.css";
import { useAnnouncement } from "./useAnnouncement";

/** One of a group's announcements in a list. A tap shows all of it. */
export function GroupAnnouncementItem({ msgId }: { msgId: string }) {
  const shown = useAnnouncement(msgId);
  // An announcement that the hook can't give leaves no row, not even an empty one.
  if (!shown) return null;
  // A recalled announcement keeps its sender and time, and its row can still be tapped.
  const { msg, isRecalled, senderName, senderAvatar, profileId, time } = shown;
  return (
    <TapRow onTap={() => nav.push("/chat/groupSetting/groupAnnouncementDetail", { msgId })}>
      <AvatarImage whose="user" image={senderAvatar} size={scaledFontSize(48)} radius={4} />
      <span className={styles.words}>
        <span className={styles.head}>
          <span className={styles.name}>{senderName}</span>
          <span>{time}</span>
        </span>
        {isRecalled ? (
          <RecalledText />
        ) : (
          <MsgRender msg={msg} options={new RenderOptions({ inline: true, profileId })} />
        )}
      </span>
    </TapRow>
  );
}
