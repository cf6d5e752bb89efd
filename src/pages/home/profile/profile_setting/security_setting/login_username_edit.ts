/*
 * Lets the member change the login username in the shared text edit page. The typed text goes
 * through a confirm dialog and then to the server, and the answer decides whether that page closes
 * or stays open.
 */
import { LoginUsernameUpdateAction } from "~/actions/me/account";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";

const NAME_LENGTH = 100;

/** Opens a page for another name to sign in with. It closes once the server has it. */
export function loginUsernameEdit(current: string): void {
  const t = translator("pages.home.profile.profile_setting.security_setting");
  const change = async (newUsername: string): Promise<boolean> => {
    // An empty or unchanged name counts as done: the page closes with no question and no request.
    if (!newUsername || newUsername === current) return true;
    const isSure = await showConfirmDialog({
      title: t("username_edit.confirm.title", "修改确认"),
      content: t(
        "username_edit.confirm.hint",
        "确定要修改登录用户名吗？短期内仅能修改一次，请谨慎确认。",
      ),
    });
    if (!isSure) return false;
    const { ok } = await performAndTell(new LoginUsernameUpdateAction({ newUsername }), {
      done: t("common.change_success", "修改成功"),
      failed: t("common.change_failed", "修改失败"),
    });
    return ok;
  };

  const { id } = nav.push("/common/text_edit", {
    title: t("username_edit.title", "修改登录用户名"),
    hint: t("username_edit.hint", "用户名短期内只能修改一次，请谨慎修改"),
    placeholder: t("username_edit.placeholder", "请输入新的登录用户名"),
    initText: current,
    maxLength: NAME_LENGTH,
    maxLines: 1,
    onSave: async (text: string) => {
      // A declined question or a failed request gives false, so the page stays open for another
      // try.
      if (await change(text)) nav.close(id);
    },
  });
}
