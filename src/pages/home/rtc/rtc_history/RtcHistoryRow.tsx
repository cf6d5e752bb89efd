/*
 * Draws one entry of the call history: an icon for the room, its name and the time it was created.
 * A tap hands the whole item, not just an id, to the detail page, which looks the room up in the
 * same way.
 */
import { nav } from "~/base/nav";
import { plainName } from "~/base/plain_name";
import { LiveTimeText } from "~/common/LiveTimeText";
import { LmIcon } from "~/common/LmIcon";
import { rtcRoomIcon } from "~/common/rtc_room_icon";
import { scaledFontSize } from "~/common/scale";
import { TextLines } from "~/common/TextLines";
import { useStoreSelector } from "~/common/useStoreSelector";
import type { RtcHistoryItem } from "~/store/calls/rtc_history";
import { rtcRoomBaseOf } from "~/store/entries/lookup";
import { TapRow } from "~/widgets/TapRow";
import styles from "./RtcHistoryRow.module.css";

/** A call or meeting; red when I wasn't there. */
export function RtcHistoryRow({ item }: { item: RtcHistoryItem }) {
  // The store's room goes first, so a change there shows in the row; an item whose room the store
  // doesn't hold still draws from its own `rtcRoomBase`.
  const room = useStoreSelector((state) => rtcRoomBaseOf(state, item), [item]) ?? item.rtcRoomBase;
  return (
    <TapRow onTap={() => nav.push("/home/rtc/history_detail", { item })}>
      <span className={styles.sign}>
        <LmIcon icon={rtcRoomIcon(room)} size={scaledFontSize(25)} />
      </span>
      <span className={styles.texts}>
        <TextLines maxLines={1} className={item.absence ? styles.absent : styles.name}>
          {plainName(room.rtcRoomName)}
        </TextLines>
        <span className={styles.time}>
          <LiveTimeText timestamp={room.rtcRoomCreatedAt} withTime />
        </span>
      </span>
    </TapRow>
  );
}
