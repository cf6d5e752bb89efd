/*
 * Shows the recipients at the top of the confirm dialogs, in a form that depends on their number.
 * One gets a row with its name, which follows the store. Several share a button with their
 * pictures and the count, which opens a page listing them.
 */
import { nav } from "~/base/nav";
import { iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { ItemAvatar } from "~/widgets/item_cell/ItemAvatar";
import { type ChatSelectorItem, itemKey } from "~/widgets/item_cell/item";
import { itemFacts } from "~/widgets/item_cell/item_facts";
import { ChatTagBadges } from "~/widgets/lm_tag_badges/ChatTagBadges";
import styles from "./MessageConfirmRecipients.module.css";

interface MessageConfirmRecipientsProps {
  readonly chats: readonly ChatSelectorItem[];
}

/** Whom something goes to: one by name, several by their pictures, of whom a tap shows the names. */
export function MessageConfirmRecipients({ chats }: MessageConfirmRecipientsProps) {
  const { t } = useTranslation("widgets.lm_message_confirm_dialog");
  const [first] = chats;
  // With no chats there is no row at all. This happens, for example, when `openSendFileConfirm`
  // doesn't find its chat in the store.
  if (!first) return null;
  if (chats.length === 1) return <MessageConfirmRecipientRow chat={first} />;
  // With three chats this shows three pictures and "已选3个聊天". The tap hands the page the same list,
  // so nothing has to be looked up again.
  return (
    <button
      type="button"
      className={styles.row}
      onClick={() => nav.push("/common/recipients", { chats })}
    >
      <span className={styles.pictures}>
        {chats.map((chat) => (
          <ItemAvatar key={itemKey(chat)} item={chat} size={32} />
        ))}
      </span>
      <span className={styles.count}>
        {t("selected_chat_count", "已选{{count}}个聊天", { count: chats.length })}
      </span>
      <LmIcon icon={iconRightArrow} size={18} />
    </button>
  );
}

function MessageConfirmRecipientRow({ chat }: { chat: ChatSelectorItem }) {
  // Tied to type and id rather than the object, since callers may build a new item for the same
  // chat. An empty name falls back to "聊天" below, so the row never lacks a text.
  const name = useStoreSelector((state) => itemFacts(state, chat).name, [chat.type, chat.id]);
  const { t } = useTranslation("common");
  return (
    <div className={styles.row}>
      <ItemAvatar item={chat} size={32} />
      <span className={styles.name}>{name || t("common.chat", "聊天")}</span>
      {chat.type === "GROUP" && <ChatTagBadges chatId={chat.id} />}
    </div>
  );
}
