/*
 * Draws the bar below the picker's grid, along with the original toggle and the confirm button,
 * which the preview page uses as well. These two read their state from the shared controller and
 * not from props, so the choice is the same on both pages. What a tap on preview or confirm leads
 * to is left to the callbacks.
 */
import { useTranslation } from "~/common/useTranslation";
import { CheckMark } from "~/widgets/CheckMark";
import { ConfirmButton } from "~/widgets/ConfirmButton";
import { useMediaPicker } from "./media_picker_controller";
import styles from "./PickerBottomBar.module.css";

interface PickerBottomBarProps {
  readonly onPreview: () => void;
  readonly onConfirm: () => void;
}

/** Below the pictures to choose from. */
export function PickerBottomBar({ onPreview, onConfirm }: PickerBottomBarProps) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const { selected } = useMediaPicker();
  return (
    <div className={styles.bar}>
      <button
        type="button"
        className={styles.preview}
        disabled={selected.length === 0}
        onClick={onPreview}
      >
        {t("preview", "预览")}
      </button>
      <OriginalToggle />
      <PickerConfirmButton onTap={onConfirm} />
    </div>
  );
}

/** Whether pictures go out untouched. */
export function OriginalToggle() {
  const { t } = useTranslation("widgets.lm_media_picker");
  const { controller, isOriginal } = useMediaPicker();
  return (
    // biome-ignore lint/a11y/useSemanticElements: all of it reacts
    <button
      type="button"
      role="checkbox"
      aria-checked={isOriginal}
      className={styles.original}
      onClick={() => controller.originalToggle()}
    >
      <CheckMark checked={isOriginal} />
      {t("original", "原图")}
    </button>
  );
}

interface PickerConfirmButtonProps {
  /** Also where there can be but one. */
  readonly isCounting?: boolean;
  readonly onTap: () => void;
}

/** "确定 (3)" */
export function PickerConfirmButton({ isCounting, onTap }: PickerConfirmButtonProps) {
  const { controller, selected } = useMediaPicker();
  const count = selected.length;
  // With three selected out of nine the button gets 3. When only one may be selected it gets no
  // number, unless `isCounting` asks for it. The button is disabled at 0 either way, so an empty
  // choice cannot be confirmed here.
  return (
    <ConfirmButton
      count={isCounting || !controller.isSingle ? count : undefined}
      disabled={count === 0}
      onTap={onTap}
    />
  );
}
