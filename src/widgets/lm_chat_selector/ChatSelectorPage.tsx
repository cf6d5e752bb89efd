import { useEffect, useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchBar } from "~/widgets/SearchBar";
import { TabPanel } from "~/widgets/TabPanel";
import { ChatSelectorConfirmButton } from "./ChatSelectorConfirmButton";
import styles from "./ChatSelectorPage.module.css";
import { ChatSelectorRecentList } from "./ChatSelectorRecentList";
import { ChatSelectorSearchResults } from "./ChatSelectorSearchResults";
import { ChatSelectorSelectedBar } from "./ChatSelectorSelectedBar";
import type { ChatSelectorItem, ChatSelectorOptions } from "./chat_select";
import { useChatSelector } from "./chat_selector_controller";
import { MentionMemberList } from "./MentionMemberList";

interface ChatSelectorPageProps extends ChatSelectorOptions {
  readonly answer: (chosen: readonly ChatSelectorItem[]) => void;
}

/** Where people choose whom something goes to, or who takes part. `chatSelect` opens it. */
export function ChatSelectorPage({ answer }: ChatSelectorPageProps) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { controller, options, multiple, chosen, isDone } = useChatSelector();
  const [search, setSearch] = useState("");
  useEffect(() => {
    if (isDone) answer(chosen);
  }, [isDone, chosen, answer]);

  const maySwitch = !options.multiple && options.maxCount !== 1;
  const modeSwitch = {
    label: multiple ? t("choose", "单选") : t("multi_choose", "多选"),
    onTap: () => controller.setMultiple(!multiple),
  };
  return (
    <PageNavBar
      title={options.title || t("common.select", "选择")}
      background="var(--lm-color-bg-1)"
      actions={maySwitch ? [modeSwitch] : []}
      actionViews={multiple && chosen.length > 0 ? <ChatSelectorConfirmButton /> : undefined}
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
  if (typeof from === "object") return <MentionMemberList {...from} search={search} />;
  return (
    <div className={styles.lists}>
      <TabPanel isCurrent={search === ""}>
        <ChatSelectorRecentList />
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
  const { types } = useChatSelector().options;
  const several = { count: 2 };
  const names = [
    types.includes("USER") && t("common.user", "用户", several),
    types.includes("GROUP") && t("common.chat", "聊天", several),
    types.includes("DEPARTMENT") && t("common.department", "部门", several),
  ];
  const placeholder = names.filter(Boolean).join(t("common.pause_mark", "、"));
  return t("search_placeholder", "搜索{{placeholder}}", { variables: { placeholder } });
}
