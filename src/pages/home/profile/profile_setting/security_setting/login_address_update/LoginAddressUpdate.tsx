/*
 * Changes or removes a sign-in address, with e-mail and phone sharing the same steps. INIT offers
 * the choice between the two; removing asks for confirmation and acts at once, while changing goes
 * on to ADDRESS and then to CODE. The typed address lives here across the steps, and the address
 * made from it is used both for requesting the code and for binding. Either way ends in the same
 * change function, which closes the page on success.
 */
import { type SyntheticEvent, useRef, useState } from "react";
import { LoginAddressUpdateAction } from "~/actions/me/account";
import { VerificationCodeSendAction } from "~/actions/session/verification";
import { nav } from "~/base/nav";
import { showErrorToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { perform } from "~/store/store";
import { ChoiceCard } from "~/widgets/ChoiceCard";
import { TextField } from "~/widgets/field/TextField";
import { LoadingButton } from "~/widgets/LoadingButton";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { useEntry } from "~/widgets/navigator/entry";
import { SimplePageFrame } from "~/widgets/page_frame/SimplePageFrame";
import { useVerificationCode } from "~/widgets/verification/useVerificationCode";
import { VerificationCodeForm } from "~/widgets/verification/VerificationCodeForm";

interface LoginAddressUpdateProps {
  readonly by: "email" | "phone";
  /**
   * Gets the text as typed, before addressOf has worked on it.
   */
  readonly isAddress: (typed: string) => boolean;
  /** As the server writes it. */
  readonly addressOf: (typed: string) => string;
  readonly texts: {
    readonly title: string;
    readonly update: { readonly title: string; readonly description: string };
    readonly unbind: { readonly title: string; readonly description: string };
    readonly unbindQuestion: { readonly title: string; readonly content: string };
    readonly unbound: string;
    readonly hint: string;
    readonly placeholder: string;
    readonly formatError: string;
    /**
     * A function, because the address is known only after the member has typed it.
     */
    readonly codeHint: (address: string) => string;
    readonly updated: string;
  };
}

/** Another address to sign in with, which a code proves to be mine, or none. */
export function LoginAddressUpdate(props: LoginAddressUpdateProps) {
  const { by, isAddress, addressOf, texts } = props;
  const { t } = useTranslation("pages.home.profile.profile_setting.security_setting");
  const { id } = useEntry();
  // Only going on and going back move between the steps; success closes the whole page instead.
  const [step, setStep] = useState<"INIT" | "ADDRESS" | "CODE">("INIT");
  const [typed, setTyped] = useState("");
  const { isBusy: isUnbinding, run } = useOneAtATime();
  const field = useRef<HTMLInputElement>(null);
  const inputKind = by === "email" ? "email" : "tel";
  // Worked out at each render, so addressOf also meets empty and half-typed text and has to cope
  // with it.
  const address = addressOf(typed);
  const sending = useVerificationCode({
    address,
    // The request takes the id of the code before it, and the usage says that the code is for
    // binding an address.
    request: (lastId) =>
      perform(new VerificationCodeSendAction({ by, usage: "bind_login", lastId, address })),
  });

  // After a failure the step stays as it is, so the member can try again from there.
  const change = async (action: LoginAddressUpdateAction, done: string) => {
    const { ok } = await performAndTell(action, { done });
    if (ok) nav.close(id);
  };
  // The question comes before run, so the cards are disabled while the request is under way and
  // not for the time the dialog is open. Leaving out bound is what makes the action remove the
  // address.
  const unbind = async () => {
    const isSure = await showConfirmDialog(texts.unbindQuestion);
    if (isSure) await run(() => change(new LoginAddressUpdateAction({ by }), texts.unbound));
  };
  const bind = (code: string) => {
    // The id belongs to the code that was sent, so the server can match the two. The address is
    // the same value the code was requested for.
    const bound = { address, codeId: sending.id, code };
    return change(new LoginAddressUpdateAction({ by, bound }), texts.updated);
  };

  // A wrong format keeps the member on this step and puts the cursor back into the field. No code
  // can be requested for it, as the code form appears only in the next step.
  const goOn = (event: SyntheticEvent) => {
    event.preventDefault();
    if (isAddress(typed)) return setStep("CODE");
    field.current?.focus();
    showErrorToast(texts.formatError);
  };
  // Goes one step back at a time: CODE to ADDRESS, ADDRESS to INIT, and from INIT out of the page.
  // The typed address is kept on the way.
  const back = () => {
    if (step === "INIT") nav.close(id);
    else setStep(step === "CODE" ? "ADDRESS" : "INIT");
  };

  return (
    <SimplePageFrame title={texts.title} onBack={back}>
      {step === "INIT" && (
        <>
          <ChoiceCard {...texts.update} disabled={isUnbinding} onTap={() => setStep("ADDRESS")} />
          <ChoiceCard {...texts.unbind} tone="danger" disabled={isUnbinding} onTap={unbind} />
        </>
      )}
      {step === "ADDRESS" && (
        <form onSubmit={goOn}>
          <p>{texts.hint}</p>
          <TextField
            ref={field}
            name={by}
            inputMode={inputKind}
            autoComplete={inputKind}
            autoFocus
            placeholder={texts.placeholder}
            value={typed}
            onChanged={setTyped}
          />
          <LoadingButton label={t("common.next_step", "下一步")} />
        </form>
      )}
      {step === "CODE" && (
        <VerificationCodeForm hint={texts.codeHint(typed)} sending={sending} onVerify={bind} />
      )}
    </SimplePageFrame>
  );
}
