import { type SyntheticEvent, useEffect, useEffectEvent, useRef, useState } from "react";
import { showErrorToast } from "~/base/toast";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { LoadingButton } from "~/widgets/LoadingButton";
import { CodeInput } from "./CodeInput";
import type { VerificationCode } from "./useVerificationCode";
import styles from "./VerificationCodeForm.module.css";

interface VerificationCodeFormProps {
  /** Where the code comes from. */
  readonly hint: string;
  /** Of codes that nobody sends. */
  readonly length?: number;
  readonly autoFocus?: boolean;
  /** The way to have one sent. Codes of an authenticator have none. */
  readonly sending?: VerificationCode;
  /** Tries a complete code, and tells the user when it is wrong. */
  readonly onVerify: (code: string) => Promise<unknown>;
}

/** Asks for a one-time code, and tries it as soon as it is complete. */
export function VerificationCodeForm(props: VerificationCodeFormProps) {
  const { hint, autoFocus, sending, onVerify } = props;
  const length = sending?.length ?? props.length ?? 0;
  const { t } = useTranslation("widgets.verification");
  const [code, setCode] = useState("");
  const { isBusy, run } = useOneAtATime();
  const input = useRef<HTMLInputElement>(null);

  const verify = () =>
    run(async () => {
      await onVerify(code);
      input.current?.select(); // a wrong one gives way to the next
    });
  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    void verify();
  };
  // Also one that takes the place of another at once, or comes while that is still being tried.
  const tryNew = useEffectEvent(verify);
  const tried = useRef("");
  useEffect(() => {
    if (isBusy || code === tried.current) return;
    const isComplete = code !== "" && code.length === length;
    tried.current = isComplete ? code : "";
    if (isComplete) void tryNew();
  }, [isBusy, code, length]);
  const askToSend = () =>
    showErrorToast(t("common.verification_code.need_click_to_send", "请先点击发送验证码"));

  return (
    <form onSubmit={submit}>
      <p>{hint}</p>
      <CodeInput
        ref={input}
        label={hint}
        length={length}
        autoFocus={autoFocus}
        value={code}
        onChanged={setCode}
        onTap={sending && !sending.id && !sending.isSending ? askToSend : undefined}
      />
      {sending && <SendButton {...sending} onSent={() => input.current?.focus()} />}
      <LoadingButton
        label={t("common.verify", "验证")}
        busy={isBusy}
        disabled={code.length !== length}
      />
    </form>
  );
}

function SendButton(props: VerificationCode & { readonly onSent: () => void }) {
  const { remainingMs, isSending, send, onSent } = props;
  const { t } = useTranslation("widgets.verification");
  const tapped = async () => {
    if (await send()) onSent();
  };
  const time = Math.round(remainingMs / 1000);
  return (
    <button
      type="button"
      className={styles.send}
      disabled={remainingMs > 0 || isSending}
      onClick={tapped}
    >
      {remainingMs > 0
        ? t("common.verification_code.resend_in", "{{time}}秒后重新发送", { variables: { time } })
        : t("common.verification_code.click_to_send", "点击发送验证码")}
      {isSending && <LoadingIcon size={scaledFontSize(16)} />}
    </button>
  );
}
