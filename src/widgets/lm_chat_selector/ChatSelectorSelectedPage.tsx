/*
 * Lists the chosen ones, lets one take them back and confirms them. It shares the controller with
 * the main page, so a removal here counts there too. `answer` carries no items: it just tells that
 * this page is finished, either by the back action or when the controller is done.
 */
import { useEffect } from "react";
import { useTranslation } from "~/common/useTranslation";
import { EmptyHint } from "~/widgets/EmptyHint";
import { hasItem } from "~/widgets/item_cell/item";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { ChatSelectorConfirmButton } from "./ChatSelectorConfirmButton";
import { ChatSelectorSelectedList } from "./ChatSelectorSelectedList";
import { useChatSelector } from "./chat_selector_controller";

/** The chosen ones with their names, to look through before they are confirmed. */
export function ChatSelectorSelectedPage({ answer }: { answer: () => void }) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { controller, options, chosen, isDone } = useChatSelector();
  // The confirmation may take a while, so the page answers when `isDone` turns true and not on the
  // tap itself.
  useEffect(() => {
    if (isDone) answer();
  }, [isDone, answer]);

  const back = { label: t("common.back", "返回"), onTap: answer };
  return (
    <PageNavBar
      title={t("selected", "已选择")}
      background="var(--lm-color-bg-1)"
      actions={[back]}
      actionViews={chosen.length > 0 ? <ChatSelectorConfirmButton /> : undefined}
    >
      {chosen.length === 0 ? (
        <EmptyHint text={options.selectedEmptyText || t("empty_selected_detail", "已选列表为空")} />
      ) : (
        <ChatSelectorSelectedList
          items={chosen}
          onRemove={(item) =>
            hasItem(options.fixed, item) ? undefined : () => controller.choose(item)
          }
        />
      )}
    </PageNavBar>
  );
}
