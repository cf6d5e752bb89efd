/*
 * Shows whether two-step verification is on and lets the member switch it on or off, or reset the
 * one-time password. The state shown comes from the store alone, not from the switch itself. Each
 * change goes through a question, then one request at a time, and leads to the QR code page if the
 * answer brings a code to scan. If the request succeeds but its answer is missing, the member is
 * asked to try again.
 */
import { TwoFactorAuthUpdateAction } from "~/actions/me/account";
import { nav } from "~/base/nav";
import { iconTwoFactorAuthOtp } from "~/common/icons";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { perform } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { TagBadge } from "~/widgets/lm_tag_badges/TagBadge";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./TwoFactorAuthSettingPage.module.css";

/** Whether a password is enough, and what else there is. */
export function TwoFactorAuthSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.security_setting.two_factor_auth",
  );
  // Nothing until the server has told.
  const enabled = useStoreSelector(({ profile }) => {
    // Undefined is kept apart from false: it disables the switch and hides both badges, while
    // false shows the badge for off.
    if (!profile.userSecret) return undefined;
    const { otp, email, phone } = profile.userSecret.userTwoFactorAuth;
    // The switch stands for all three methods, though the page lists only the one-time password.
    // With only email enabled, the switch is on and the badge still says off.
    const any = otp.enableOtp || email.enableEmail || phone.enablePhone;
    return { any, otp: otp.enableOtp };
  });
  const { isBusy, run } = useOneAtATime();

  // The keys are also the values sent as the action's change, so they can't be renamed here alone.
  const questions = {
    enable: {
      title: t("two_factor_auth.enable.title", "确定要开启两步验证吗？"),
      content: t(
        "two_factor_auth.enable.content",
        "开启后，密码登录或执行敏感操作时会通过动态口令 OTP 等方式进行二次验证，以提高账号安全性",
      ),
    },
    disable: {
      title: t("two_factor_auth.disable.title", "确定要关闭两步验证吗？"),
      content: t(
        "two_factor_auth.disable.content",
        "关闭后，执行敏感操作时将不会有二次验证，若账号密码泄露或已登录设备丢失，账号安全可能存在风险",
      ),
    },
    resetOtp: {
      title: t("otp.reset.title", "确定要重置动态口令 OTP 吗？"),
      content: t(
        "otp.reset.content",
        "重置后，您需要重新扫描动态口令 OTP 的二维码，之前的二维码将失效。若您无法进行重置，请联系管理员。",
      ),
    },
  };
  // Takes the place of the first question on a retry. After a lost answer to enable or resetOtp a
  // new secret may already be in force, so that text speaks of old codes that may have stopped
  // working.
  const answerLost = (wanted: keyof typeof questions) => ({
    title: t("answer_lost.title", "未收到服务器的答复"),
    content:
      wanted === "disable"
        ? t("answer_lost.disable", "无法确定两步验证是否已关闭，请重试。")
        : t(
            "answer_lost.otp",
            "更改可能已生效，之前的动态口令可能已失效。请重试以获取新的二维码，如需验证身份，请使用其他方法。",
          ),
    confirmText: t("common.retry", "重试"),
  });
  // Calls itself with repeated set for as long as answers get lost, and ends when the member
  // declines, the request fails or an answer comes.
  const change = async (wanted: keyof typeof questions, repeated = false) => {
    if (!(await showConfirmDialog(repeated ? answerLost(wanted) : questions[wanted]))) return;
    // Carried out of run so that the next question is asked after run has ended. Asked inside, the
    // page would stay busy meanwhile and the retry's run would start within the first.
    let isLost = false;
    await run(async () => {
      const { ok, value } = await perform(new TwoFactorAuthUpdateAction({ change: wanted }));
      const uri = value?.otpUri;
      // Only a missing uri counts as lost. An empty one is an answer with nothing to scan, so it
      // neither opens the QR code page nor asks again.
      isLost = ok && uri === undefined;
      if (uri) nav.push("/home/profile/setting/security/twoFactorAuth/otp/qrCode", { uri });
    });
    if (isLost) await change(wanted, true);
  };
  // Unless the one-time password is known to be on, the entry is still listed, but quiet and
  // without a handler.
  const offerReset = () =>
    showActionSheet([
      enabled?.otp
        ? { label: t("otp.reset", "重置"), onTap: () => void change("resetOtp") }
        : { label: t("otp.reset", "重置"), tone: "quiet" },
    ]);

  return (
    <PageNavBar title={t("title", "两步验证")} safeArea>
      <CellGroup>
        <SwitchCell
          title={t("enable_two_factor_auth", "两步验证")}
          subtitle={t(
            "enable_two_factor_auth.hint",
            "启用后，密码登录或进行敏感操作时会进行二次验证",
          )}
          isOn={enabled?.any ?? false}
          disabled={isBusy || !enabled}
          onChanged={(isOn) => change(isOn ? "enable" : "disable")}
        />
      </CellGroup>
      <CellGroup title={t("two_factor_auth_methods", "两步验证方式")}>
        <ListCell
          className={styles.method}
          icon={iconTwoFactorAuthOtp}
          title={
            <span className={styles.title}>
              {t("otp.title", "动态口令 OTP")}
              {enabled?.otp === true && (
                <TagBadge text={t("common.enabled", "已启用")} color="green" />
              )}
              {enabled?.otp === false && (
                <TagBadge text={t("common.disabled", "已关闭")} color="gray" />
              )}
            </span>
          }
          subtitle={t("otp.desc", "动态口令是动态的一次性密码，由 6 位数字组成")}
          onTap={offerReset}
        />
      </CellGroup>
    </PageNavBar>
  );
}
