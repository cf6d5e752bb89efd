import { LmIcon } from "~/common/LmIcon";
import { useOneAtATime } from "~/common/useOneAtATime";
import styles from "./SelectionBar.module.css";

export interface SelectionAction {
  readonly icon: string;
  readonly label: string;
  readonly disabled?: boolean;
  /** Until it has ended, no other tap counts. */
  readonly onTap: () => unknown;
}

interface SelectionBarProps {
  /** Whether something is being selected. The bar stays in the page, and comes and goes with this. */
  readonly isOpen: boolean;
  readonly actions: readonly SelectionAction[];
}

/** What can be done with the selected ones, at the bottom of their page. */
export function SelectionBar({ isOpen, actions }: SelectionBarProps) {
  const { isBusy, run } = useOneAtATime();
  return (
    <div className={styles.place} data-open={isOpen || undefined} inert={!isOpen || isBusy}>
      <div className={styles.bar} role="toolbar">
        {actions.map(({ icon, label, disabled, onTap }) => (
          <button
            key={label}
            type="button"
            className={styles.button}
            disabled={disabled}
            onClick={() => void run(onTap)}
          >
            <LmIcon icon={icon} size={28} />
            <span className={styles.label}>{label}</span>
          </button>
        ))}
      </div>
    </div>
  );
}
