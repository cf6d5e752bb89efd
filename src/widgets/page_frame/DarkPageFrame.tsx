import type { ReactNode } from "react";
import { nav } from "~/base/nav";
import { useAppearance } from "~/common/appearance";
import { iconClose } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import { useEntry } from "~/widgets/navigator/entry";
import styles from "./DarkPageFrame.module.css";
import type { NavBarButton } from "./PageNavBar";

interface DarkPageFrameProps {
  /** Fills the whole screen, also below the bars: pictures, the camera, people in a call. */
  readonly children: ReactNode;
  /** Whether the bars are there or have faded away. */
  readonly barsVisible?: boolean;
  /** A cross that closes this page unless told otherwise. */
  readonly backButton?: NavBarButton;
  readonly actions?: readonly NavBarButton[];
  /** Takes the place of the actions. */
  readonly actionViews?: ReactNode;
  /** The lower bar. Its buttons are `DarkButton`s. */
  readonly bottom?: ReactNode;
}

/** The frame of pages that are dark in every look, with what they show up to the edges. */
export function DarkPageFrame(props: DarkPageFrameProps) {
  const { children, barsVisible = true, backButton, actions = [], actionViews, bottom } = props;
  const { t } = useTranslation("widgets.dark_page_frame");
  const { id } = useEntry();
  const close = { icon: iconClose, label: t("common.close", "关闭"), onTap: () => nav.close(id) };
  return (
    <DarkPage>
      <main className={styles.stage}>{children}</main>
      <header className={styles.top} inert={!barsVisible}>
        <DarkButton {...(backButton ?? close)} />
        <div className={styles.actions}>
          {actionViews ?? actions.map((action) => <DarkButton key={action.label} {...action} />)}
        </div>
      </header>
      {bottom && (
        <footer className={styles.bottom} inert={!barsVisible}>
          {bottom}
        </footer>
      )}
    </DarkPage>
  );
}

/** Only the page, for what has bars of its own. */
export function DarkPage({ children }: { children: ReactNode }) {
  const { theme } = useAppearance();
  return (
    <div className={styles.page} data-theme={theme} data-brightness="dark">
      {children}
    </div>
  );
}

/** An icon, or else a text, that can be read over any picture. */
export function DarkButton({ icon, label, onTap, disabled }: NavBarButton) {
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={label}
      disabled={disabled}
      onClick={({ currentTarget }) => onTap(currentTarget)}
    >
      <span className={icon ? styles.icon : styles.label}>
        {icon ? <LmIcon icon={icon} size={scaledFontSize(22)} /> : label}
      </span>
    </button>
  );
}
