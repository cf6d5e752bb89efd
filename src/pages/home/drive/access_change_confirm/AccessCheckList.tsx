/*
 * Lists the access changes of one node and, below them, the access that results. An effect
 * requests the records of everybody in both lists, and requests them again after each reconnection
 * until the lists change or the view goes away. The rows themselves read the store and show a
 * placeholder until a name is there.
 */
import { useEffect } from "react";
import { reconnected } from "~/actions/connected";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { AccessRow } from "~/pages/home/drive/AccessRow";
import { accessSubject } from "~/pages/home/drive/access_subject";
import { itemsFetch } from "~/widgets/item_cell/item_facts";
import styles from "./AccessCheckList.module.css";

type Entries = readonly dto.DriveNodeAccess[];

interface AccessCheckListProps {
  readonly changes: Entries;
  /** All who have access afterwards. */
  readonly final: Entries;
}

/** What happens to the access to one folder or file. */
export function AccessCheckList({ changes, final }: AccessCheckListProps) {
  const { t } = useTranslation(
    "pages.home.drive.access_change_confirm_page.widgets.access_check_list",
  );
  useEffect(() => {
    // Entries without a subject to show become an empty array, which flatMap drops.
    const subjects = [...changes, ...final].flatMap((entry) => accessSubject(entry) ?? []);
    let isOpen = true;
    // Nobody may stay out of sight because their record got lost on its way.
    const fetch = async () => {
      while (isOpen) {
        // Taken before the request, so that a reconnection while records are being fetched isn't
        // missed.
        const nextConnection = reconnected();
        itemsFetch(subjects);
        await nextConnection;
      }
    };
    void fetch();
    return () => {
      // Doesn't interrupt the wait: the loop wakes at the next reconnection, sees the flag and
      // ends without fetching.
      isOpen = false;
    };
  }, [changes, final]);
  return (
    <>
      <h2 className={styles.title}>{t("changed_access", "变更的权限")}</h2>
      <AccessCheckItems entries={changes} emptyText={t("changed_access.empty", "变更权限为空")} />
      <h2 className={styles.title}>{t("final_access", "移动后的权限")}</h2>
      <AccessCheckItems entries={final} emptyText={t("final_access.empty", "移动后的权限为空")} />
    </>
  );
}

function AccessCheckItems({ entries, emptyText }: { entries: Entries; emptyText: string }) {
  if (entries.length === 0) return <p className={styles.empty}>{emptyText}</p>;
  // The type is part of the key to keep a user and a group with equal ids apart.
  return entries.map((entry) => <AccessRow key={`${entry.type} ${entry.id}`} entry={entry} />);
}
