import { useRef, useState } from "react";
import type { SentCode } from "~/actions/session/verification";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { useCountdown } from "~/common/useCountdown";
import { useTranslation } from "~/common/useTranslation";
import type { Outcome } from "~/store/store";

const RESEND_AFTER_MS = 60_000;
const USUAL_LENGTH = 6;

interface VerificationCodeOptions {
  /** Where codes go. One that went to another address counts no more. */
  readonly address?: string;
  /** Of the codes, where it is known before one is sent. */
  readonly length?: number;
  /** Gets the id of the code before. Gives nothing when the user has been told why none was sent. */
  readonly request: (lastId: string) => Promise<Outcome<SentCode> | undefined>;
}

export interface VerificationCode {
  /** "" until one was sent. */
  readonly id: string;
  readonly length: number;
  /** Until another one can be sent. */
  readonly remainingMs: number;
  /** Sends one, at most once a minute. False when none went out. */
  readonly send: () => Promise<boolean>;
}

/** A one-time code that proves whose an address is. */
export function useVerificationCode(options: VerificationCodeOptions): VerificationCode {
  const { address = "", length, request } = options;
  const { t } = useTranslation("widgets.verification");
  const [latest, setLatest] = useState({ address, id: "", length: 0, resendAtMs: 0 });
  const sent = latest.address === address ? latest : undefined;
  const remainingMs = useCountdown(sent?.resendAtMs);
  const sendingTo = useRef<string>(undefined);

  const send = async () => {
    if (remainingMs > 0 || sendingTo.current === address) return false;
    sendingTo.current = address;
    const outcome = await request(sent?.id ?? "");
    if (sendingTo.current !== address) return false; // the user has turned to another one
    sendingTo.current = undefined;
    if (!outcome) return false;
    if (!outcome.ok) {
      showErrorToast(outcome.reason ?? t("common.verification_code.sent_failed", "验证码发送失败"));
      return false;
    }
    showSuccessToast(t("common.verification_code.sent_successful", "验证码发送成功"));
    setLatest({ address, ...outcome.value, resendAtMs: Date.now() + RESEND_AFTER_MS });
    return true;
  };
  return {
    id: sent?.id ?? "",
    length: (length ?? sent?.length) || USUAL_LENGTH,
    remainingMs,
    send,
  };
}
