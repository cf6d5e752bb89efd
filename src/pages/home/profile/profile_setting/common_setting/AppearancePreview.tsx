/*
 * Draws a miniature phone with four chat bubbles to show a look before it is chosen. Theme and
 * brightness go onto the outer element as data attributes, while the side of one's own messages is
 * a choice between two classes. What a caller leaves out is taken from the app's present
 * appearance, so a page needs to pass just the trait it wants to compare.
 */
import { type ColorTheme, useAppearance } from "~/common/appearance";
import { iconDriveFolder, iconMessageFill, iconUser, iconUserGroup } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import styles from "./AppearancePreview.module.css";

interface AppearancePreviewProps {
  /** Where my own messages stand. */
  readonly ownSide?: "left" | "right";
  /**
   * Without it the app's themeMode is used, which can also be "system".
   */
  readonly brightness?: "light" | "dark";
  readonly theme?: ColorTheme;
  /**
   * Fills the bottom bar with icons; the empty bar is drawn either way.
   */
  readonly showTabs?: boolean;
}

/** A small phone with a chat on it, in another look than the app has now. */
export function AppearancePreview(props: AppearancePreviewProps) {
  const { ownSide = "left", brightness, showTabs = false } = props;
  const appearance = useAppearance();
  // Taken apart in a second step, as its default comes from the hook above.
  const { theme = appearance.theme } = props;
  const own = ownSide === "right" ? styles.ownRight : styles.own;
  return (
    <span
      className={styles.phone}
      data-theme={theme}
      data-brightness={brightness ?? appearance.themeMode}
      aria-hidden
    >
      <span className={styles.top} />
      <Msg className={styles.other} width={42} lines={1} />
      <Msg className={own} width={84} lines={3} />
      <Msg className={styles.other} width={84} lines={3} />
      <Msg className={own} width={63} lines={1} />
      <span className={styles.bottom}>
        {showTabs && (
          <>
            <LmIcon icon={iconMessageFill} size={15.4} className={styles.current} />
            <LmIcon icon={iconUserGroup} size={15.4} />
            <LmIcon icon={iconDriveFolder} size={15.4} />
            <LmIcon icon={iconUser} size={15.4} />
          </>
        )}
      </span>
    </span>
  );
}

/**
 * One message, drawn as an avatar and an empty bubble. The height is 14 pixels a line, so three
 * lines give 42.
 */
function Msg(props: { className?: string; width: number; lines: number }) {
  const { className, width, lines } = props;
  return (
    <span className={className}>
      <span className={styles.avatar} />
      <span className={styles.bubble} style={{ width, height: 14 * lines }} />
    </span>
  );
}
