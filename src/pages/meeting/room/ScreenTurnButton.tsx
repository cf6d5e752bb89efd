import { useEffect, useRef } from "react";
import { showOperationError } from "~/base/operation_error";
import { useIsSideways } from "~/common/frame";
import { iconScreenRotate } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import { usePanelVisible } from "~/pages/meeting/common/usePanelVisible";
import { useWindowDrag } from "~/pages/meeting/common/useWindowDrag";
import { type Platform, platform } from "~/platform";
import { getSettings } from "~/store/me/settings";
import { currentState } from "~/store/store";
import styles from "./ScreenTurnButton.module.css";

interface ScreenTurnButtonProps {
  readonly turn: NonNullable<Platform["screenTurn"]>;
}

/** Turns the screen for a large picture. One can move it away from what it covers. */
export function ScreenTurnButton({ turn }: ScreenTurnButtonProps) {
  const { t } = useTranslation("pages.meeting.widgets.content.stage_view.side_stage");
  const isSideways = useIsSideways();
  const isVisible = usePanelVisible();
  const isOpen = useRef(true);
  const turnScreen = async () => {
    try {
      await turn(isSideways ? "portrait" : "landscape");
      if (!isOpen.current) screenFree();
    } catch {
      screenFree();
      showOperationError();
    }
  };
  const drag = useWindowDrag(turnScreen, { snaps: true });

  // Whatever takes the picture away, what the member has chosen for the whole app holds again.
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      screenFree();
    };
  }, []);
  return (
    // A new element for each way to hold the phone returns to its first place.
    <div
      key={String(isSideways)}
      className={styles.place}
      data-sideways={isSideways || undefined}
      hidden={!isVisible}
    >
      <button
        type="button"
        className={styles.button}
        aria-label={t("turn_screen", "旋转屏幕")}
        {...drag}
      >
        <LmIcon icon={iconScreenRotate} size={32} />
      </button>
    </div>
  );
}

function screenFree(): void {
  platform.landscapeAllow(getSettings(currentState()).enableMobileLandscape);
}
