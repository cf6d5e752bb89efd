import { OTPInput } from "input-otp";
import type { MouseEvent, Ref } from "react";
import styles from "./CodeInput.module.css";

interface CodeInputProps {
  readonly ref?: Ref<HTMLInputElement>;
  /** What it is for, for screen readers. */
  readonly label: string;
  readonly length: number;
  readonly autoFocus?: boolean;
  readonly value: string;
  readonly onChanged: (code: string) => void;
  /** Takes the place of the focus that a tap brings. */
  readonly onTap?: () => void;
}

/** A one-time code, with a box for each character. It takes a pasted one and one that the phone offers. */
export function CodeInput(props: CodeInputProps) {
  const { ref, label, length, autoFocus, value, onChanged, onTap } = props;
  const touched = (event: MouseEvent) => {
    event.preventDefault();
    onTap?.();
  };
  return (
    <OTPInput
      ref={ref}
      aria-label={label}
      containerClassName={styles.boxes}
      maxLength={length}
      autoFocus={autoFocus}
      value={value}
      onChange={onChanged}
      onMouseDown={onTap && touched}
      pasteTransformer={(text) => text.replace(/[\s-]/g, "")}
      pushPasswordManagerStrategy="none"
      render={({ slots }) =>
        slots.map(({ char, isActive, hasFakeCaret }, index) => (
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: a box is its place
            key={index}
            className={styles.box}
            data-active={isActive || undefined}
          >
            {char && <span className={styles.char}>{char}</span>}
            {hasFakeCaret && <span className={styles.caret} />}
          </span>
        ))
      }
    />
  );
}
