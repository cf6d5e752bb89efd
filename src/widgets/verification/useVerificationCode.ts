import { useState } from "react";
import type { SentCode } from "~/actions/session/verification";
import { showErrorToast, showSuccessToast } from "~/base/toast";
import { useCountdown } from "~/common/useCountdown";
import { useTranslation } from "~/common/useTranslation";
import type { Outcome } from "~/store/store";

const RESEND_AFTER_MS = 60_000;
const USUAL_LENGTH = 6;

interface VerificationCodeOptions {
  /** Where codes go. One that went to another address doesn't count here. */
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
  readonly isSending: boolean;
  /** Sends one, at most once a minute. False when none went out. */
  readonly send: () => Promise<boolean>;
}

/** The latest code that went to an address. */
const noCode = { id: "", length: 0, resendAtMs: 0, isSending: false };
type AddressCode = typeof noCode;

/** A one-time code that proves whose an address is. */
export function useVerificationCode(options: VerificationCodeOptions): VerificationCode {
  const { address = "", length, request } = options;
  const { t } = useTranslation("widgets.verification");
  const [codes, setCodes] = useState<ReadonlyMap<string, AddressCode>>(new Map());
  const { id, resendAtMs, isSending, ...sent } = codes.get(address) ?? noCode;
  const remainingMs = useCountdown(resendAtMs);

  const change = (changes: Partial<AddressCode>) =>
    setCodes((now) => new Map(now).set(address, { ...(now.get(address) ?? noCode), ...changes }));
  const send = async () => {
    if (remainingMs > 0 || isSending) return false;
    change({ isSending: true });
    const outcome = await request(id);
    change({ isSending: false });
    if (!outcome) return false;
    if (!outcome.ok) {
      showErrorToast(outcome.reason ?? t("common.verification_code.sent_failed", "验证码发送失败"));
      return false;
    }
    showSuccessToast(t("common.verification_code.sent_successful", "验证码发送成功"));
    change({ ...outcome.value, resendAtMs: Date.now() + RESEND_AFTER_MS });
    return true;
  };
  return { id, length: (length ?? sent.length) || USUAL_LENGTH, remainingMs, isSending, send };
}
