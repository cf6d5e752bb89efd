import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { UserNameText } from "~/common/UserNameText";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { chatDisplayName, departmentDisplayName } from "~/store/entries/display_name";
import { getChat, getDepartment } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import type { MarkupRenderConfig } from "./MarkupText";
import styles from "./spans.module.css";

interface UserSpanProps {
  readonly userId: string;
  readonly userName: string;
  readonly config: MarkupRenderConfig;
}

export function UserSpan({ userId, userName, config }: UserSpanProps) {
  const name = <UserNameText userId={userId} chatId={config.chatId} fallback={userName} />;
  return config.inline ? name : <span className={styles.name}>{name}</span>;
}

export function ChatSpan({ chatId, inline }: { chatId: string; inline?: boolean }) {
  const name = useStoreSelector(
    (state) => chatDisplayName(state, getChat(state, chatId)),
    [chatId],
  );
  if (inline || !name) return name;
  const open = () => emit(new GoToChatAction({ chatId }));
  return (
    <button type="button" className={`${styles.button} ${styles.name}`} onClick={open}>
      {name}
    </button>
  );
}

export function DepartmentSpan({
  departmentId,
  inline,
}: {
  departmentId: string;
  inline?: boolean;
}) {
  const name = useStoreSelector(
    (state) => departmentDisplayName(getDepartment(state, departmentId)?.departmentBase),
    [departmentId],
  );
  return inline ? name : <span className={styles.name}>{name}</span>;
}

export interface MarkupButton {
  readonly text: string;
  readonly onTap: () => void;
}

export function ButtonSpan({ button, inline }: { button?: MarkupButton; inline?: boolean }) {
  const { t } = useTranslation("common.msg_inline");
  if (!button) return null;
  const text = button.text || t("button", "[按钮]");
  if (inline) return text;
  return (
    <button type="button" className={styles.button} onClick={button.onTap}>
      {text}
    </button>
  );
}
