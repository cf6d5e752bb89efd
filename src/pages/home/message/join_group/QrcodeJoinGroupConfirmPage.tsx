/*
 * Shows a group's avatar, name and member count with a button to join it. The tap passes the
 * chat's id and the join session to joinGroup, and the page closes itself once that reports
 * success. The cross closes it without joining.
 */
import { nav } from "~/base/nav";
import { AvatarImage } from "~/common/AvatarImage";
import { IconButton } from "~/common/IconButton";
import { iconClose } from "~/common/icons";
import { TextLines } from "~/common/TextLines";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { groupChatDisplayName } from "~/store/entries/display_name";
import { joinGroup } from "~/widgets/group_join/join_group";
import { useEntry } from "~/widgets/navigator/entry";
import styles from "./QrcodeJoinGroupConfirmPage.module.css";

interface QrcodeJoinGroupConfirmProps {
  /**
   * Goes to joinGroup unchanged, together with the id of the chat.
   */
  readonly groupJoinSession: string;
  readonly chat: dto.Chat;
}

/** The group that a link or a code leads to, for those who aren't in it. */
export function QrcodeJoinGroupConfirmPage({
  groupJoinSession,
  chat,
}: QrcodeJoinGroupConfirmProps) {
  const { t } = useTranslation("pages.home.message.qrcode_join_group_confirm");
  const { id } = useEntry();
  const { chatId, chatBase, group } = chat;
  const { groupBase } = chatBase;
  // Worked out once for two uses: the heading, and joinGroup, which gets it along with groupBase.
  const name = groupChatDisplayName(chatBase, undefined, { group });
  const join = async () => {
    // A false result leaves the page open, so the button can be tapped again.
    const isDone = await joinGroup({ chatId, groupJoinSession }, { name, groupBase });
    if (isDone) nav.close(id);
  };
  return (
    <main className={styles.page}>
      <IconButton
        className={styles.close}
        icon={iconClose}
        size={30}
        label={t("common.close", "关闭")}
        onTap={() => nav.close(id)}
      />
      <div className={styles.group}>
        <AvatarImage whose="group" image={groupBase.groupAvatar} size={80} radius={6.4} />
        <h1>
          <TextLines maxLines={3}>{`${name} (${group.groupMemberCount})`}</TextLines>
        </h1>
        <button type="button" className={styles.join} onClick={() => void join()}>
          {t("join_group", "加入群聊")}
        </button>
      </div>
    </main>
  );
}
