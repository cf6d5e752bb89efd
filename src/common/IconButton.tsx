import { LmIcon } from "./LmIcon";

/** What a button does, and the icon that stands for it. */
export interface IconAction {
  readonly icon: string;
  /** What screen readers say. */
  readonly label: string;
  readonly disabled?: boolean;
  /** Gets the button, so that a menu can open beside it. */
  readonly onTap: (button: HTMLElement) => unknown;
}

interface IconButtonProps extends IconAction {
  /** Gives the button its size and its answer to a finger. */
  readonly className: string | undefined;
  /** Of the icon, like `LmIcon`'s. */
  readonly size?: number | string;
}

/** A button that is only an icon. */
export function IconButton({ icon, label, disabled, onTap, className, size }: IconButtonProps) {
  return (
    <button
      type="button"
      className={className}
      aria-label={label}
      disabled={disabled}
      onClick={({ currentTarget }) => onTap(currentTarget)}
    >
      <LmIcon icon={icon} size={size} />
    </button>
  );
}
