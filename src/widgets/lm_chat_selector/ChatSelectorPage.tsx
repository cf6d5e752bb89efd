/*
 * Builds the main page of the selector: a search bar, the bar of chosen ones while several may be
 * chosen, and below them what there is to choose from. The choice lives in the controller behind
 * `useChatSelector`, which the rows, bars and buttons share; the page itself keeps just the search
 * text. Once the controller reports that it is done, the page hands the chosen ones to `answer`.
 * The option `from` decides which lists are offered.
 */
import { type ReactNode, useEffect, useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { itemsFetch } from "~/widgets/item_cell/item_facts";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchBar } from "~/widgets/SearchBar";
import { TabPanel } from "~/widgets/TabPanel";
import { WaitingMark } from "~/widgets/WaitingMark";
import { ChatSelectorConfirmButton } from "./ChatSelectorConfirmButton";
import { ChatSelectorContacts } from "./ChatSelectorContacts";
import styles from "./ChatSelectorPage.module.css";
import { ChatSelectorRecentList } from "./ChatSelectorRecentList";
import { ChatSelectorSearchResults } from "./ChatSelectorSearchResults";
import { ChatSelectorSelectedBar } from "./ChatSelectorSelectedBar";
import type { ChatSelectorOptions } from "./chat_select";
import { useChatSelector } from "./chat_selector_controller";
import { GroupMemberList } from "./GroupMemberList";
import { MentionMemberList } from "./MentionMemberList";

interface ChatSelectorPageProps extends ChatSelectorOptions {
  readonly answer: (chosen: readonly ChatSelectorItem[]) => void;
}

/** Where people choose whom something goes to, or who takes part. `chatSelect` opens it. */
export function ChatSelectorPage({ answer }: ChatSelectorPageProps) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { controller, options, multiple, chosen, isWaiting, isDone } = useChatSelector();
  const [search, setSearch] = useState("");
  // Items chosen beforehand need not occur in the list that opens, so they are asked for
  // separately.
  useEffect(() => itemsFetch(options.selected ?? []), [options]);
  useEffect(() => {
    if (isDone) answer(chosen);
  }, [isDone, chosen, answer]);

  // There is nothing to switch when several are allowed from the start or when the limit is one.
  const maySwitch = !options.multiple && options.maxCount !== 1;
  // The label names the mode that a tap leads to, not the present one.
  const modeSwitch = {
    label: multiple ? t("choose", "单选") : t("multi_choose", "多选"),
    onTap: () => controller.setMultiple(!multiple),
  };
  let actionViews: ReactNode;
  // The confirm button gets the waiting state itself. The separate mark serves the cases without
  // that button, such as a single choice that is still being confirmed.
  if (multiple && chosen.length > 0) actionViews = <ChatSelectorConfirmButton />;
  else if (isWaiting) {
    actionViews = (
      <span className={styles.waiting}>
        <WaitingMark />
      </span>
    );
  }
  return (
    <PageNavBar
      title={options.title || t("common.select", "选择")}
      background="var(--lm-color-bg-1)"
      actions={maySwitch ? [modeSwitch] : []}
      actionViews={actionViews}
    >
      <div className={styles.search}>
        <SearchBar value={search} placeholder={useSearchPlaceholder()} onChanged={setSearch} />
      </div>
      {multiple && <ChatSelectorSelectedBar />}
      <ChatSelectorOffer search={search} />
    </PageNavBar>
  );
}

/** Who or what there is to choose from. */
function ChatSelectorOffer({ search }: { search: string }) {
  const { from } = useChatSelector().options;
  // An object stands for the members of a group. Their lists take the search text themselves, so
  // no separate panel of results is needed.
  if (typeof from === "object") {
    return "mentionIn" in from ? (
      <MentionMemberList {...from} search={search} />
    ) : (
      <GroupMemberList {...from} search={search} />
    );
  }
  // The search text alone decides which panel is current: the list to browse while it is empty,
  // the results from the first character on.
  return (
    <div className={styles.lists}>
      <TabPanel isCurrent={search === ""}>
        {from === "recent" ? <ChatSelectorRecentList /> : <ChatSelectorContacts />}
      </TabPanel>
      <TabPanel isCurrent={search !== ""}>
        <ChatSelectorSearchResults search={search} />
      </TabPanel>
    </div>
  );
}

/** "搜索用户、聊天": what can be found. */
function useSearchPlaceholder(): string {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { from, types } = useChatSelector().options;
  if (typeof from === "object" && "membersOf" in from) return t("search_members", "搜索群成员");
  const several = { count: 2 };
  // A kind that may not be chosen leaves `false`, which the filter drops before the names are
  // joined. With USER and DEPARTMENT the default texts give 搜索用户、部门.
  const names = [
    types.includes("USER") && t("common.user", "用户", several),
    types.includes("GROUP") && t("common.chat", "聊天", several),
    types.includes("DEPARTMENT") && t("common.department", "部门", several),
  ];
  const placeholder = names.filter(Boolean).join(t("common.pause_mark", "、"));
  return t("search_placeholder", "搜索{{placeholder}}", { variables: { placeholder } });
}
