/*
 * Shows one request to join a group, read from the message that carries it, and lets the viewer
 * accept or reject it. The request's own `isConfirmed` decides between the two buttons and the
 * outcome, and `isAllowed` tells which outcome. A decision goes through a confirmation, then the
 * action, then `onDecided`, by which the caller loads the request again. The card does not mark
 * itself as decided.
 */
import { JoinRequestDecideAction } from "~/actions/groups/join_request";
import { AvatarImage } from "~/common/AvatarImage";
import { MarkupText } from "~/common/markup/MarkupText";
import { performAndTell } from "~/common/perform_and_tell";
import { scaledFontSize } from "~/common/scale";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { getMsg, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import styles from "./JoinGroupRequestItem.module.css";
import { joinRequestText } from "./join_request_text";

interface JoinGroupRequestItemProps {
  readonly chatId: string;
  readonly msgId: string;
  /** The request is to be loaded again. */
  readonly onDecided: () => void;
}

/** Who wants to join, by what way and why, and the decision. */
export function JoinGroupRequestItem({ chatId, msgId, onDecided }: JoinGroupRequestItemProps) {
  const { t } = useTranslation(
    "pages.chat.join_group_request_list_page.widgets.join_group_request_item",
  );
  // One `run` serves both buttons, so while a decision is on its way neither can be pressed.
  const { isBusy, run } = useOneAtATime();
  const shown = useStoreSelector((state) => joinRequestVm(state, msgId), [msgId]);
  // Nothing is drawn while the message is missing or is of another kind.
  if (!shown) return null;
  const { request, avatar } = shown;

  // `allow` picks the question, the messages and the value sent, so the three cannot disagree.
  const decide = async (allow: boolean) => {
    const isConfirmed = await showConfirmDialog(
      allow
        ? {
            title: t("join_group_request.allow", "同意进群请求"),
            content: t("join_group_review.allow", "确认同意该用户的进群申请吗？"),
          }
        : {
            title: t("join_group_request.reject", "拒绝进群请求"),
            content: t("join_group_review.reject", "确认拒绝该用户的进群申请吗？"),
          },
    );
    // Turning the question down ends here, before anything is sent or the buttons are disabled.
    if (!isConfirmed) return;
    // Both pairs must keep the order success, failure, because they are taken apart by position.
    const [done, failed] = allow
      ? [t("allow_invitation.success", "确认成功"), t("allow_invitation.failed", "确认失败")]
      : [t("reject_invitation.success", "拒绝成功"), t("reject_invitation.failed", "拒绝失败")];
    await run(async () => {
      const decision = new JoinRequestDecideAction({ chatId, msgId, allow });
      const { ok } = await performAndTell(decision, { done, failed });
      // After a failure the list is not reloaded, and the buttons can be pressed again for another
      // try.
      if (ok) onDecided();
    });
  };
  return (
    <article className={styles.card}>
      <div className={styles.who}>
        <AvatarImage whose="user" image={avatar} size={scaledFontSize(48)} radius={4} />
        <MarkupText markup={joinRequestText(request)} chatId={chatId} />
      </div>
      <p className={styles.note}>
        {t("note", "备注：{{note}}", { variables: { note: request.groupJoinNote } })}
      </p>
      {request.isConfirmed ? (
        <p className={request.isAllowed ? styles.agreed : styles.rejected}>
          {request.isAllowed ? t("allowed", "已同意") : t("rejected", "已拒绝")}
        </p>
      ) : (
        <div className={styles.buttons}>
          <button
            type="button"
            className={styles.reject}
            disabled={isBusy}
            onClick={() => void decide(false)}
          >
            {t("common.reject", "拒绝")}
          </button>
          <button
            type="button"
            className={styles.agree}
            disabled={isBusy}
            onClick={() => void decide(true)}
          >
            {t("common.agree", "同意")}
          </button>
        </div>
      )}
    </article>
  );
}

/**
 * Finds the request in the message and the picture that goes with it.
 */
function joinRequestVm(state: VamuxContext, msgId: string) {
  const { body } = getMsg(state, msgId)?.msgContent ?? {};
  // The body is a tagged union: once `case` has been checked, `value` is known to be a join
  // request. A message that is not in the store has no body and ends here too.
  if (body?.case !== "groupMemberJoinRequest") return undefined;
  const { value: request } = body;
  const isInvited = request.source === dto.GroupJoinSource.GROUP_JOIN_BY_ADD;
  // The picture belongs to the person with whom the sentence from `joinRequestText` begins. If A
  // invites B and C, it is A's; if B comes by a link that A shared, it is B's. A user not in the
  // store leaves the picture undefined.
  const person = getUser(state, isInvited ? request.operatorId : request.userIdList[0]);
  return { request, avatar: person?.userBase?.userAvatar };
}
