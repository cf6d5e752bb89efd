/*
 * Lists the statuses from the store, a card for each, with a button in the bar for adding one. The
 * cards do the setting and timing themselves; this page only hands each its choice.
 */
import { nav } from "~/base/nav";
import { iconPlusCircle } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { statusChoices } from "~/store/me/status";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./ProfileStatusPage.module.css";
import { StatusCard } from "./StatusCard";

/** What I can say I am doing, and for how long. */
export function ProfileStatusPage() {
  const { t } = useTranslation("pages.home.profile.profile_status_page");
  // Choices missing from the store look the same as an empty list: both show the hint.
  const choices = useStoreSelector(statusChoices) ?? [];
  const add = {
    icon: iconPlusCircle,
    label: t("profile_status_item_page.add_status", "新建状态"),
    // Pushed without a choice, which is what makes the item page start a new status instead of
    // editing one.
    onTap: () => nav.push("/home/profile/status/item"),
  };
  return (
    <PageNavBar
      title={t("my_status", "我的状态")}
      background="var(--lm-color-bg-1)"
      actions={[add]}
      safeArea
    >
      {choices.length === 0 ? (
        <EmptyHint text={t("default.emptyStatus", "无状态记录")} />
      ) : (
        <div className={styles.list}>
          {choices.map((choice) => (
            <StatusCard key={choice.item.statusId} choice={choice} />
          ))}
        </div>
      )}
    </PageNavBar>
  );
}
