import { TapRow } from "~/widgets/TapRow";
import styles from "./GreyChatList.module.css";

/** Enough for a tall screen. */
const places = Array.from({ length: 14 }, (_, index) => index);

/** Where my chats will stand, while nothing is known of them yet. */
export function GreyChatList() {
  return (
    <div className={styles.list} aria-hidden="true">
      {places.map((place) => (
        <TapRow key={place}>
          <span className={styles.avatar} />
          <span className={styles.content}>
            <span className={styles.name} />
            <span className={styles.preview} />
          </span>
        </TapRow>
      ))}
    </div>
  );
}
