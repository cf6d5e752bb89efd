import type { ReactNode } from "react";
import { nav } from "~/base/nav";
import { IconButton } from "~/common/IconButton";
import { iconLeftArrow } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import { CountBadge } from "~/widgets/badge/CountBadge";
import { useBackRule, useEntry } from "~/widgets/navigator/entry";
import styles from "./PageNavBar.module.css";

/** A button of the bar: its icon, or else its text. */
export interface NavBarButton {
  readonly icon?: string;
  /** With an icon it is what screen readers say. */
  readonly label: string;
  /**
   * Gets the button, so that a menu can open beside it. Until this has ended, one with a text rests, and so
   * does the page: what is changed in it then would be neither saved nor kept.
   */
  readonly onTap: (button: HTMLElement) => unknown;
  readonly disabled?: boolean;
  /** Shows at the icon, unless there is none. */
  readonly count?: number;
}

interface PageNavBarProps {
  readonly children?: ReactNode;
  readonly title?: string;
  readonly subtitle?: ReactNode;
  readonly onTitleTap?: () => unknown;
  /** Takes the place of title and subtitle. */
  readonly titleView?: ReactNode;
  /** Takes the place of the whole row of title and buttons. */
  readonly rowView?: ReactNode;
  /** Colour of the page below the bar, as a custom property. */
  readonly background?: string;
  /** Keeps the body clear of the rounded corners and the gesture bar of the device. */
  readonly safeArea?: boolean;
  /** An arrow that closes this page unless told otherwise; `null` for none. */
  readonly backButton?: NavBarButton | null;
  /** What the arrow and the device's back key do instead of closing the page. */
  readonly onBack?: () => void;
  readonly actions?: readonly NavBarButton[];
  /** Takes the place of the actions. */
  readonly actionViews?: ReactNode;
  /** Part of the bar, below its title: tabs, a search field. */
  readonly bottom?: ReactNode;
  readonly showBottomBorder?: boolean;
}

/** The frame of nearly every page: a bar with its title and buttons, and the page below. */
export function PageNavBar({
  children,
  title = "",
  subtitle,
  onTitleTap,
  titleView,
  rowView,
  background = "var(--lm-color-bg-main-panel)",
  safeArea = false,
  backButton,
  onBack,
  actions = [],
  actionViews,
  bottom,
  showBottomBorder = true,
}: PageNavBarProps) {
  const { isBusy, run } = useOneAtATime(); // two quick taps would save twice
  const buttonView = (button: NavBarButton) =>
    button.icon ? (
      <BarButton key={button.label} {...button} icon={button.icon} />
    ) : (
      <button
        key={button.label}
        type="button"
        className={styles.textButton}
        disabled={button.disabled || isBusy}
        onClick={({ currentTarget }) => run(() => button.onTap(currentTarget))}
      >
        {button.label}
      </button>
    );
  return (
    <div className={styles.page} style={{ background }}>
      <header className={showBottomBorder ? `${styles.bar} ${styles.border}` : styles.bar}>
        {rowView ?? (
          <div className={styles.row}>
            <div className={styles.leading}>
              {backButton === undefined && <BackButton onTap={onBack} />}
              {backButton && buttonView(backButton)}
            </div>
            {titleView ?? (
              <div className={styles.titles}>
                <h1 className={subtitle ? styles.oneLine : styles.title}>{title}</h1>
                {subtitle && <p className={styles.subtitle}>{subtitle}</p>}
                {onTitleTap && (
                  <button
                    type="button"
                    className={styles.titleTap}
                    aria-label={title}
                    onClick={onTitleTap}
                  />
                )}
              </div>
            )}
            <div className={styles.trailing}>{actionViews ?? actions.map(buttonView)}</div>
          </div>
        )}
        {bottom}
      </header>
      <main
        data-pulls
        className={safeArea ? `${styles.body} ${styles.safe}` : styles.body}
        inert={isBusy}
      >
        {children}
      </main>
    </div>
  );
}

/** The arrow; it closes the page on which it is drawn, unless told otherwise. */
function BackButton({ onTap }: { onTap?: () => void }) {
  const { t } = useTranslation("widgets.page_nav_bar");
  const entry = useEntry();
  useBackRule(onTap);
  return (
    <BarButton
      icon={iconLeftArrow}
      label={t("common.back", "返回")}
      onTap={onTap ?? (() => nav.close(entry.id))}
    />
  );
}

function BarButton({ icon, count, ...button }: NavBarButton & { icon: string }) {
  return (
    <span className={styles.counted}>
      <IconButton {...button} className={styles.iconButton} icon={icon} size={scaledFontSize(24)} />
      {count !== undefined && count > 0 && (
        <span className={styles.count}>
          <CountBadge count={count} />
        </span>
      )}
    </span>
  );
}
