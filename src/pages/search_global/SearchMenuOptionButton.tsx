/*
 * Shows a chip for a filter with one value out of a few, chosen on a sheet from below. The label
 * serves both as the chip's name and as the sheet's title.
 */
import { showBottomCheckbox } from "~/common/sheet/bottom_checkbox";
import { SearchFilterChip } from "~/widgets/search_filter/SearchFilterChip";

interface SearchMenuOptionButtonProps<Value> {
  readonly icon: string;
  readonly label: string;
  readonly options: readonly { readonly label: string; readonly value: Value }[];
  readonly value?: Value;
  readonly onChange: (value?: Value) => void;
}

/** Narrows a search to one of a few kinds. */
export function SearchMenuOptionButton<Value extends string | number>(
  props: SearchMenuOptionButtonProps<Value>,
) {
  const { icon, label, options, value, onChange } = props;
  const choose = async () => {
    const choice = await showBottomCheckbox({ title: label, options, selected: value });
    // The test is on the choice as an object and not on its value, so a value of 0 or an empty one
    // still counts, while a dismissed sheet changes nothing.
    if (choice) onChange(choice.value);
  };
  return (
    <SearchFilterChip
      icon={icon}
      label={label}
      chosen={options.find((option) => option.value === value)?.label}
      onTap={() => void choose()}
      onClear={() => onChange()}
    />
  );
}
