import { useRef, useState } from "react";
import { minPasswordLength } from "~/base/digest";
import { PasswordInput } from "./PasswordInput";

interface NewPasswordTexts {
  readonly placeholder: string;
  readonly repeatPlaceholder: string;
  /** When not given, a missing one is one that is too short. */
  readonly missing?: string;
  readonly tooShort: string;
  readonly different: string;
}

/** The fields for a new password, which has to be written twice. */
export function useNewPassword(texts: NewPasswordTexts, { autoFocus = false } = {}) {
  const [newPassword, setNewPassword] = useState("");
  const [repeated, setRepeated] = useState("");
  const field = useRef<HTMLInputElement>(null);
  const repeatedField = useRef<HTMLInputElement>(null);

  /** Leads to what is wrong, and says it. */
  const mistake = () => {
    if (newPassword.length < minPasswordLength) {
      field.current?.focus();
      return newPassword ? texts.tooShort : (texts.missing ?? texts.tooShort);
    }
    if (repeated !== newPassword) {
      repeatedField.current?.focus();
      return texts.different;
    }
    return undefined;
  };

  const fields = (
    <>
      <PasswordInput
        ref={field}
        name="new-password"
        autoComplete="new-password"
        autoFocus={autoFocus}
        placeholder={texts.placeholder}
        value={newPassword}
        onChanged={setNewPassword}
      />
      <PasswordInput
        ref={repeatedField}
        name="repeated-password"
        autoComplete="new-password"
        placeholder={texts.repeatPlaceholder}
        value={repeated}
        onChanged={setRepeated}
      />
    </>
  );
  return { newPassword, mistake, fields };
}
