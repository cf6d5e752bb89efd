import { ListCell } from "./ListCell";
import { Switch } from "./Switch";

interface SwitchCellProps {
  readonly title: string;
  readonly subtitle?: string;
  readonly isOn: boolean;
  readonly onChanged: (isOn: boolean) => void;
  readonly disabled?: boolean;
  /** Says why, wherever the row is tapped while it is disabled. */
  readonly onDisabledTap?: () => void;
}

/** A row that turns something on or off. */
export function SwitchCell(props: SwitchCellProps) {
  const { title, subtitle, isOn, onChanged, disabled = false, onDisabledTap } = props;
  return (
    <ListCell
      title={title}
      subtitle={subtitle}
      value={
        <Switch
          label={title}
          isOn={isOn}
          disabled={disabled}
          onChanged={disabled ? () => onDisabledTap?.() : onChanged}
        />
      }
      valueWhole
      showArrow={false}
      onTap={disabled ? onDisabledTap : undefined}
    />
  );
}
