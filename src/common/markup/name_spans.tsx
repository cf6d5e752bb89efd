/*
 * Draws the people, chats, departments and buttons that tokens in a text stand for. Names are
 * looked up when drawn, by the id in the token, so they follow the store rather than the text.
 * UserListSpan builds on UserSpan, and the tappable names share TextTap, while inline leaves bare
 * words.
 */
import { Fragment } from "react";
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { nav } from "~/base/nav";
import { mostNamed } from "~/base/token";
import { useUserCard } from "~/common/UserCardTap";
import { UserNameText } from "~/common/UserNameText";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { shownChatName, shownDepartmentName } from "~/store/entries/display_name";
import { getChat, getDepartment } from "~/store/entries/lookup";
import { emit } from "~/store/store";
import type { MarkupRenderConfig } from "./MarkupText";
import styles from "./spans.module.css";
import { TextTap } from "./TextTap";

interface UserSpanProps {
  readonly userId: string;
  readonly userName: string;
  readonly config: MarkupRenderConfig;
}

/**
 * The name in the token is only a fallback for UserNameText; a list passes an empty one.
 */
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

interface UserListSpanProps {
  readonly userIds: readonly string[];
  readonly config: MarkupRenderConfig;
}

/** "张三、李四、王五", and "等300人" after the first ones of many. */
export function UserListSpan({ userIds, config }: UserListSpanProps) {
  const { t } = useTranslation("common");
  const { chatId = "", inline } = config;
  const count = userIds.length;
  // The page gets the whole list, including those already named in the text.
  const showAll = () => nav.push("/chat/message/people", { chatId, userIds });
  // The ids serve as React keys, so those named here must differ from each other. The number at
  // the end counts everybody: for 300 ids it says 300, not how many are left.
  return (
    <>
      {userIds.slice(0, mostNamed).map((userId, index) => (
        <Fragment key={userId}>
          {index > 0 && t("pause_mark", "、")}
          <UserSpan userId={userId} userName="" config={config} />
        </Fragment>
      ))}
      {count > mostNamed && (
        <TextTap className={inline ? "" : styles.name} onTap={inline ? undefined : showAll}>
          {t("people_in_all", "等{{count}}人", { count })}
        </TextTap>
      )}
    </>
  );
}

export function ChatSpan({ chatId, inline }: { chatId: string; inline?: boolean }) {
  const name = useStoreSelector((state) => shownChatName(state, getChat(state, chatId)), [chatId]);
  // A chat whose chatBase isn't in the store keeps its name but can't be opened. Both selectors
  // run before the return, as hooks must.
  const isKnown = useStoreSelector((state) => Boolean(getChat(state, chatId)?.chatBase), [chatId]);
  if (inline || !isKnown) return name;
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
    (state) => shownDepartmentName(getDepartment(state, departmentId)),
    [departmentId],
  );
  // A department has its style but no tap, as nothing opens for it.
  return inline ? name : <span className={styles.name}>{name}</span>;
}

export interface MarkupButton {
  readonly text: string;
  readonly onTap: () => void;
}

/**
 * MarkupText finds the button by the index in the token, so an index beyond the list arrives here
 * as undefined and draws nothing.
 */
export function ButtonSpan({ button, inline }: { button?: MarkupButton; inline?: boolean }) {
  const { t } = useTranslation("common.msg_inline");
  if (!button) return null;
  // An empty text also takes the general label, hence "||" and not "??".
  const text = button.text || t("button", "[按钮]");
  if (inline) return text;
  return (
    <button type="button" className={styles.button} onClick={button.onTap}>
      {text}
    </button>
  );
}
