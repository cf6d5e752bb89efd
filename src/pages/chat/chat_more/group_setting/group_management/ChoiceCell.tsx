import { showActionSheet } from "~/common/sheet/action_sheet";
import { ListCell } from "~/widgets/cell/ListCell";

interface ChoiceCellProps {
  readonly title: string;
  /** By their values. */
  readonly labels: readonly string[];
  /** Absent while it isn't known. */
  readonly value: number | undefined;
  readonly onChosen: (value: number) => void;
  readonly disabled: boolean;
  /** Says why. */
  readonly onDisabledTap: () => void;
}

/** A setting that has one of a few values. */
export function ChoiceCell(props: ChoiceCellProps) {
  const { title, labels, value: current, onChosen, disabled, onDisabledTap } = props;
  const choose = async () => {
    const chosen = await showActionSheet(
      labels.map((label, value) => ({ label, checked: value === current, onTap: () => value })),
    );
    if (chosen !== undefined) onChosen(chosen);
  };
  return (
    <ListCell
      title={title}
      value={current === undefined ? undefined : labels[current]}
      valueWhole
      onTap={disabled ? onDisabledTap : choose}
    />
  );
}
