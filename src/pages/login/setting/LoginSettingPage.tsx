/*
 * Lets the user enter the address of a server and takes it over once it has answered. The test is
 * `initLoginApi`, which on success also writes the address into the shared login state, so there
 * is no separate save. Submitting runs the test and reports success; going back runs it too when
 * there are untested edits. The typed text stays local until then.
 */
import { type SyntheticEvent, useState } from "react";
import { nav } from "~/base/nav";
import { showSuccessToast } from "~/base/toast";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { useLogin } from "~/pages/login/login_controller";
import { TextField } from "~/widgets/field/TextField";
import { LoadingButton } from "~/widgets/LoadingButton";
import { useEntry } from "~/widgets/navigator/entry";
import { SimplePageFrame } from "~/widgets/page_frame/SimplePageFrame";
import { normalizeBackendUrl } from "./backend_url";
import styles from "./LoginSettingPage.module.css";

/** Which server the user signs in to. Only an address that answers is taken over. */
export function LoginSettingPage() {
  const { t } = useTranslation("pages.login.setting");
  const entry = useEntry();
  const { login, backendUrl } = useLogin();
  // Starts with the server in use; later changes of the shared state don't overwrite what is
  // typed.
  const [address, setAddress] = useState(backendUrl);
  /** Since the last test that passed. */
  const [edited, setEdited] = useState(false);
  const { isBusy, run } = useOneAtATime();

  const edit = (text: string) => {
    setAddress(text);
    // Any change counts, even one that restores the old text.
    setEdited(true);
  };

  const testServer = (onSuccess: () => void) =>
    run(async () => {
      if (!(await login.initLoginApi(normalizeBackendUrl(address)))) return;
      setEdited(false);
      onSuccess();
    });

  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    void testServer(() => showSuccessToast(t("connect.success", "服务器连接测试通过！")));
  };
  const leave = () => nav.close(entry.id);

  // Going back with untested edits leaves only if the test passes; otherwise the page stays open
  // with the message.
  return (
    <SimplePageFrame
      title={t("setting", "设置")}
      onBack={() => (edited ? testServer(leave) : leave())}
    >
      <form onSubmit={submit} inert={isBusy}>
        <h2 className={styles.label}>{t("organization_domain", "组织域名")}</h2>
        <TextField
          inputMode="url"
          autoCapitalize="none"
          autoComplete="url"
          spellCheck={false}
          autoFocus
          placeholder={t("example_backend_url", "例如：{{url}}", {
            variables: { url: import.meta.env.VITE_BACKEND_URL },
          })}
          value={address}
          onChanged={edit}
        />
        <LoadingButton label={t("test", "测试")} busy={isBusy} />
      </form>
    </SimplePageFrame>
  );
}
