import { isInputMethodKey } from "~/base/input_method";
import { iconSearch } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { FilledField } from "./field/FilledField";

interface SearchBarProps {
  readonly value: string;
  readonly placeholder: string;
  /** Also called with "" when the field is cleared. */
  readonly onChanged: (text: string) => void;
  readonly showIcon?: boolean;
  readonly autoFocus?: boolean;
}

export function SearchBar({ showIcon = true, ...field }: SearchBarProps) {
  return (
    <FilledField
      {...field}
      type="search"
      enterKeyHint="search"
      onKeyDown={({ key, nativeEvent, currentTarget }) => {
        // All is searched for while one types: the keyboard only gives way to what was found.
        if (key === "Enter" && !isInputMethodKey(nativeEvent)) currentTarget.blur();
      }}
      start={showIcon && <LmIcon icon={iconSearch} size={16} />}
    />
  );
}
