/*
 * Asks whether another client may sign in and sends exactly one answer for the session. Submitting
 * the form sends a yes, with the choice about automatic login; closing the page without it sends a
 * no. Both ways share a ref that marks the question as answered, so the closing that follows a yes
 * doesn't send a refusal after it.
 */
import { type SyntheticEvent, useEffect, useEffectEvent, useRef, useState } from "react";
import { LoginConfirmAction, type LoginConfirmType } from "~/actions/session/login_confirm";
import { nav } from "~/base/nav";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { IconButton } from "~/common/IconButton";
import { iconClose } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { perform } from "~/store/store";
import { CheckLine } from "~/widgets/field/CheckLine";
import { LoadingButton } from "~/widgets/LoadingButton";
import { useEntry } from "~/widgets/navigator/entry";
import logo from "../../../assets/brand/logo.svg";
import styles from "./LoginConfirmPage.module.css";

interface LoginConfirmPageProps {
  readonly session: string;
  readonly type: LoginConfirmType;
}

/** Another client of mine wants to be let in. It gets one answer, and leaving the page is a no. */
export function LoginConfirmPage({ session, type }: LoginConfirmPageProps) {
  const { t } = useTranslation("pages.login_confirm");
  const entry = useEntry();
  const [isAutoLogin, setAutoLogin] = useState(false);
  const [busy, setBusy] = useState(false);
  // A ref rather than state, because both ways must see the change at once and not after the next
  // render.
  const isAnswered = useRef(false);

  // As an effect event it reads the props and the checkbox as they are when the page closes,
  // without making the effect below run again for them.
  const refuse = useEffectEvent(() => {
    if (isAnswered.current) return;
    isAnswered.current = true;
    void perform(new LoginConfirmAction({ session, type, isAutoLogin, confirmLogin: false }));
  });
  // The close button merely closes the entry; the refusal follows from here, when the entry's
  // result arrives. `void` keeps the promise from being returned to React, which expects a cleanup
  // function or nothing.
  useEffect(() => void entry.result.then(() => refuse()), [entry]);

  const allow = async (event: SyntheticEvent) => {
    event.preventDefault();
    if (isAnswered.current) return;
    // Set before the request, so a page closed while the yes is still on its way sends no
    // contradicting no.
    isAnswered.current = true;
    setBusy(true);
    const { ok } = await perform(
      new LoginConfirmAction({ session, type, isAutoLogin, confirmLogin: true }),
    );
    if (ok) showSuccessToast(t("login_success", "登录成功"));
    else showErrorToast(t("login_failure", "登录失败"));
    // Closes after a failure too: the one answer is spent, and a second submit would do nothing.
    nav.close(entry.id);
  };

  return (
    <main className={styles.page}>
      <IconButton
        className={styles.close}
        icon={iconClose}
        size={30}
        label={t("common.close", "关闭")}
        onTap={() => nav.close(entry.id)}
      />
      <img className={styles.logo} src={logo} alt="" />
      <h1 className={styles.title}>{t("login_desktop", "登录{{appName}}桌面端")}</h1>
      <form className={styles.form} onSubmit={allow} inert={busy}>
        <CheckLine checked={isAutoLogin} onChange={() => setAutoLogin(!isAutoLogin)}>
          {t("auto_login", "自动登录该设备")}
        </CheckLine>
        <LoadingButton label={t("common.login", "登录")} busy={busy} />
      </form>
    </main>
  );
}
