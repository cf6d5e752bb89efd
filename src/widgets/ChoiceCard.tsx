/*
 * Draws a button with a title above a description. Without an icon, or with an empty one, it takes
 * the centred style instead of the card's.
 */
import { LmIcon } from "~/common/LmIcon";
import styles from "./ChoiceCard.module.css";

interface ChoiceCardProps {
  readonly icon?: string;
  readonly title: string;
  readonly description: string;
  /**
   * "danger" changes the style of the title only; the description looks the same in both tones.
   */
  readonly tone?: "plain" | "danger";
  readonly disabled?: boolean;
  readonly onTap: () => void;
}

/** One of a few ways to go on. */
export function ChoiceCard(props: ChoiceCardProps) {
  const { icon, title, description, tone = "plain", disabled, onTap } = props;
  return (
    <button
      type="button"
      className={icon ? styles.card : styles.centred}
      disabled={disabled}
      onClick={onTap}
    >
      {icon && <LmIcon icon={icon} size={28} className={styles.icon} />}
      <span className={styles.texts}>
        <span className={tone === "danger" ? styles.danger : styles.title}>{title}</span>
        <span className={styles.description}>{description}</span>
      </span>
    </button>
  );
}
