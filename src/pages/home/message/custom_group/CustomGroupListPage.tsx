/*
 * Lists the custom groups with their unread badges and a check mark at the current one. A tap
 * stores the choice and closes the page; CustomGroupTab reads the same id from the store and so
 * shows the chosen group. The button in the title bar starts the making of a new group.
 */
import { ChatCustomGroupSelectAction } from "~/actions/chat_list/chat_custom_group";
import { nav } from "~/base/nav";
import { iconPlusCircle } from "~/common/icons";
import { TextLines } from "~/common/TextLines";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { CheckCell } from "~/widgets/cell/CheckCell";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./CustomGroupListPage.module.css";
import { CustomGroupUnreadBadge } from "./CustomGroupUnreadBadge";
import { customGroupCreate } from "./custom_group_create";

/** Which of my custom groups the message tab shows. */
export function CustomGroupListPage() {
  const { t } = useTranslation("pages.home.message.chat_custom_group_list");
  const entry = useEntry();
  const groups = useStoreSelector((state) => state.chat.chatCustomGroupInfo.chatCustomGroupList);
  // While the store holds no choice, the first group gets the mark, the same one that
  // CustomGroupTab falls back to. Without any groups this is undefined.
  const currentId =
    useStoreSelector((state) => state.uiMessagePage.currentChatCustomGroupId) ??
    groups?.[0]?.chatGroupId;

  const choose = (chatGroupId: string) => {
    emit(new ChatCustomGroupSelectAction({ chatGroupId }));
    // Closing goes by the id of this page's own entry, and a tap on the group already checked
    // closes the page too.
    nav.close(entry.id);
  };
  return (
    <PageNavBar
      title={t("title", "聊天分组")}
      actions={[{ icon: iconPlusCircle, label: t("create", "新建分组"), onTap: customGroupCreate }]}
    >
      <CellGroup>
        {groups?.map(({ chatGroupId, chatGroupName }) => (
          <CheckCell
            key={chatGroupId}
            title={
              <span className={styles.group}>
                <TextLines maxLines={2}>{chatGroupName}</TextLines>
                <CustomGroupUnreadBadge groupId={chatGroupId} />
              </span>
            }
            checked={chatGroupId === currentId}
            onTap={() => choose(chatGroupId)}
          />
        ))}
      </CellGroup>
    </PageNavBar>
  );
}
