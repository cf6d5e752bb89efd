/*
 * Lists what one invitation brought in and takes back one option at a time. The page keeps its own
 * copy of the options: `joinRevoke` asks and sends, and an option leaves the copy once that
 * returns true. When the copy is empty the page closes itself.
 */
import { useEffect, useState } from "react";
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { ItemCell } from "~/widgets/item_cell/ItemCell";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { TapRow } from "~/widgets/TapRow";
import styles from "./GroupMemberJoinRevokePage.module.css";
import { type JoinNotice, joinRevoke } from "./join_revoke";

interface GroupMemberJoinRevokePageProps {
  readonly notice: JoinNotice;
  readonly optionList: readonly dto.GroupMemberJoinRevokeOption[];
}

/** The people, departments and groups that one invitation brought, each to be taken back. */
export function GroupMemberJoinRevokePage(props: GroupMemberJoinRevokePageProps) {
  const { notice, optionList } = props;
  const { t } = useTranslation("pages.chat.group_member_join_revoke_page");
  const { id } = useEntry();
  // The prop gives just the first value; a later change to it does not reach this list.
  const [options, setOptions] = useState(optionList);
  const revoke = async (option: dto.GroupMemberJoinRevokeOption) => {
    if (!(await joinRevoke(notice, option))) return;
    const { id: revoked } = itemOf(option);
    // Filters the list as it is by now, not as it was at the tap, so that two revocations
    // finishing one after the other both stay removed.
    setOptions((options) => options.filter((other) => itemOf(other).id !== revoked));
  };
  // Closing by the page's own id aims at this page, whichever is on top by then. An empty list
  // from the start closes it as well.
  useEffect(() => {
    if (options.length === 0) nav.close(id);
  }, [options, id]);
  return (
    <PageNavBar title={t("revoke_group_invitation", "撤销入群邀请")} safeArea>
      <ul className={styles.list}>
        {options.map((option) => {
          const item = itemOf(option);
          return (
            <li key={item.id}>
              <TapRow>
                <ItemCell item={item} inChat={notice.chatId} />
                <button type="button" className={styles.revoke} onClick={() => void revoke(option)}>
                  {t("common.revoke", "撤销")}
                </button>
              </TapRow>
            </li>
          );
        })}
      </ul>
    </PageNavBar>
  );
}

/**
 * Turns an option into the item that the cell can draw, whose id also serves as the key and for
 * the removal. The user is tried first, then the department, and what has neither counts as a
 * group. The `chatId` here is that of the invited group, not of the chat with the notice.
 */
function itemOf(option: dto.GroupMemberJoinRevokeOption): ChatSelectorItem {
  const { userId, departmentId, chatId } = option;
  if (userId) return { type: "USER", id: userId };
  return departmentId ? { type: "DEPARTMENT", id: departmentId } : { type: "GROUP", id: chatId };
}
