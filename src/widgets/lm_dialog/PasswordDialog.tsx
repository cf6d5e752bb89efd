/*
 * Asks for a password in a dialog and gives the outcome as a promise. `openPasswordDialog` waits
 * for the form to close; the form hands what was entered to `onConfirm` and closes with true only
 * after that succeeds.
 */
import { type SyntheticEvent, useState } from "react";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { PasswordInput } from "~/widgets/field/PasswordInput";
import { showAppDialog } from "./app_dialog";
import { DialogButtons, DialogFrame } from "./DialogFrame";

interface PasswordQuestion {
  readonly title: string;
  readonly confirmLabel: string;
  /** Gets what was entered, which may be nothing. The dialog stays open for another try unless this gives true. */
  readonly onConfirm: (password: string) => Promise<boolean>;
}

/** Asks for a password until it is the right one. False when the member gives up. */
export async function openPasswordDialog(question: PasswordQuestion): Promise<boolean> {
  const isRight = await showAppDialog<boolean>((close) => (
    <PasswordDialog {...question} onClose={close} />
  ));
  // Cancelling closes without a value, and this turns that undefined into false.
  return isRight === true;
}

interface PasswordDialogProps extends PasswordQuestion {
  readonly onClose: (isRight?: boolean) => void;
}

function PasswordDialog({ title, confirmLabel, onConfirm, onClose }: PasswordDialogProps) {
  const { t } = useTranslation("widgets.lm_dialog.password_dialog");
  const [password, setPassword] = useState("");
  const { run } = useOneAtATime();
  // The form passes its submit event, whose default would make the browser load a page. The button
  // stands outside the form and calls this without an event.
  const confirm = (event?: SyntheticEvent) => {
    event?.preventDefault();
    void run(async () => {
      // After a refused try `password` is not cleared, so the member can correct it.
      if (await onConfirm(password)) onClose(true);
    });
  };
  const buttons = (
    <DialogButtons
      buttons={[
        { label: t("common.cancel", "取消"), tone: "quiet", onTap: () => onClose() },
        { label: confirmLabel, tone: "primary", onTap: () => confirm() },
      ]}
    />
  );
  return (
    <DialogFrame title={title} buttons={buttons}>
      <form onSubmit={confirm}>
        <PasswordInput
          placeholder={t("placeholder", "请输入密码")}
          value={password}
          onChanged={setPassword}
          autoComplete="off"
        />
      </form>
    </DialogFrame>
  );
}
