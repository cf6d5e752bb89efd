import { useTranslation } from "~/common/useTranslation";
import styles from "./JoinRevokeButton.module.css";
import { revokeOptionsOpen } from "./join_revoke";

interface JoinRevokeButtonProps {
  readonly chatId: string;
  readonly msgId: string;
}

/** Below the notice that people have joined: whoever invited them may take that back. */
export function JoinRevokeButton({ chatId, msgId }: JoinRevokeButtonProps) {
  const { t } = useTranslation("common.msg_render.group_member_join");
  return (
    <button
      type="button"
      className={styles.button}
      onClick={() => void revokeOptionsOpen({ chatId, msgId })}
    >
      {t("invite.revoke", "撤销邀请")}
    </button>
  );
}
