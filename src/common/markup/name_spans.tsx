import { Fragment, type MouseEvent } from "react";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { openUserCard, useUserCard } from "~/common/UserCardTap";
import { UserNameText } from "~/common/UserNameText";
import { useHasPage } from "~/common/useHasPage";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import {
  chatDisplayName,
  departmentDisplayName,
  userDisplayName,
} from "~/store/entries/display_name";
import { getChat, getDepartment, getUser } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import type { MarkupRenderConfig } from "./MarkupText";
import styles from "./spans.module.css";
import { TextTap } from "./TextTap";

interface UserSpanProps {
  readonly userId: string;
  readonly userName: string;
  readonly config: MarkupRenderConfig;
}

export function UserSpan({ userId, userName, config }: UserSpanProps) {
  const { chatId, inline } = config;
  const openCard = useUserCard(userId, chatId);
  const name = <UserNameText userId={userId} chatId={chatId} fallback={userName} />;
  if (inline) return name;
  return (
    <TextTap className={styles.name} onTap={openCard}>
      {name}
    </TextTap>
  );
}

/** More than any summary shows. */
const SUMMARY_NAMES = 50;

interface UserListSpanProps {
  readonly userIds: readonly string[];
  readonly config: MarkupRenderConfig;
}

/** "张三、李四、王五": as many as there are, in one view. */
export function UserListSpan({ userIds, config }: UserListSpanProps) {
  const { t } = useTranslation("common");
  const { chatId, inline } = config;
  const hasCards = useHasPage("/userCard/info");
  const names = useStoreSelector(
    (state) => {
      const chat = getChat(state, chatId);
      const shownIds = inline ? userIds.slice(0, SUMMARY_NAMES) : userIds;
      return shownIds.map((userId) => userDisplayName(getUser(state, userId), chat));
    },
    [userIds, chatId, inline],
  );
  const mark = t("common.pause_mark", "、");
  if (inline) return names?.join(mark);

  const open = ({ target }: MouseEvent) => {
    const { index } = (target as HTMLElement).dataset;
    const userId = userIds[Number(index ?? -1)];
    if (userId) openUserCard(userId, chatId);
  };
  return (
    // biome-ignore lint/a11y: with a button for each a chat would take seconds to open
    <span onClick={hasCards ? open : undefined}>
      {names?.map((name, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: people in a row don't move
        <Fragment key={index}>
          {index > 0 && mark}
          <span className={styles.name} data-index={index}>
            {name}
          </span>
        </Fragment>
      ))}
    </span>
  );
}

export function ChatSpan({ chatId, inline }: { chatId: string; inline?: boolean }) {
  const name = useStoreSelector(
    (state) => chatDisplayName(state, getChat(state, chatId)),
    [chatId],
  );
  if (inline || !name) return name;
  const open = () => emit(new GoToChatAction({ chatId }));
  return (
    <TextTap className={styles.name} onTap={open}>
      {name}
    </TextTap>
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
