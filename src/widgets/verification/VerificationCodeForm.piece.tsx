/*
 * Shows the code form twice, once with a request that succeeds at once and once with a fixed
 * length of 8; neither accepts a code.
 */
import { delayMs } from "~/base/delay";
import { showErrorToast } from "~/base/toast";
import { row } from "~/gallery/arrange";
import { useVerificationCode } from "./useVerificationCode";
import { VerificationCodeForm } from "./VerificationCodeForm";

/**
 * It resolves, so the form goes on to select the refused code.
 */
const refuse = async () => {
  await delayMs(1000);
  showErrorToast("验证码错误或已过期");
};

/**
 * Without a `length` option there are 6 boxes until the request answers, then 4.
 */
function SentCode() {
  const sending = useVerificationCode({
    request: async () => ({ ok: true, value: { id: "1", length: 4 } }),
  });
  return <VerificationCodeForm hint="需要验证手机" sending={sending} onVerify={refuse} />;
}

/** As wide as on a page. */
const column = { width: "100%", display: "grid", gap: 16 };

export const piece = row(
  <div style={column}>
    <SentCode />
  </div>,
  <div style={column}>
    <VerificationCodeForm hint="请输入身份验证应用生成的数字" length={8} onVerify={refuse} />
  </div>,
);
