/*
 * Lays out the camera page: the picture, the shutter below it, and buttons for light and lens.
 * `useCamera` owns the open camera and hands it on to the shutter, to the pinch and to the tap
 * that focuses. The shutter reports back when it records, and the page then takes away whatever
 * would disturb the recording.
 */
import { type MouseEvent, useState } from "react";
import type { Translate } from "~/base/text";
import { iconCameraFlash, iconCameraFlashOff, iconCameraSwitch } from "~/common/icons";
import { useElementPlace } from "~/common/useElementPlace";
import { useTranslation } from "~/common/useTranslation";
import type { CameraDirection } from "~/platform";
import { DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./CameraView.module.css";
import { Shutter } from "./Shutter";
import { useCamera } from "./useCamera";
import { usePinch } from "./usePinch";

interface CameraViewProps {
  readonly withRecording: boolean;
  readonly onCapture: (file: File) => void;
}

/** What the camera sees, and the button that keeps it. */
export function CameraView({ withRecording, onCapture }: CameraViewProps) {
  const { t } = useTranslation("common.camera_picker");
  // The camera is missing until it is open and again whenever the page is covered, so all uses
  // below must do without it.
  const { camera, light, hasFailed, direction, nextDirection, nextOpen } = useCamera({
    withSound: withRecording,
  });
  const view = useElementPlace(camera?.view);
  const [isRecording, setRecording] = useState(false);
  // A camera may lack `zoom` or `focus`; the gesture then does nothing.
  const pinch = usePinch((factor) => void camera?.zoom?.(factor));
  const focus = ({ currentTarget, clientX, clientY }: MouseEvent<HTMLElement>) => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    // Focus takes shares of the view, not pixels. With a view 400 wide that starts at 20, a tap at
    // 120 gives (120 - 20) / 400 = 0.25, a quarter of the way from the left.
    void camera?.focus?.((clientX - left) / width, (clientY - top) / height);
  };

  const lightButton = light && {
    icon: light.isOn ? iconCameraFlash : iconCameraFlashOff,
    label: t("s_flash_mode_label", "闪光模式: {{mode}}", {
      variables: {
        mode: light.isOn
          ? t("s_flash_mode_label.torch", "始终闪光")
          : t("s_flash_mode_label.off", "关闭"),
      },
    }),
    onTap: light.toggle,
  };
  const nextButton = nextDirection && {
    icon: iconCameraSwitch,
    label: t("s_switch_camera_lens_direction_label", "切换至{{direction}}摄像头", {
      variables: { direction: directionText(t, nextDirection) },
    }),
    onTap: nextOpen,
  };
  // Buttons without a light or a second camera are undefined and drop out here. While recording,
  // the frame gets an empty list instead: the next camera changes the index in `useCamera`, which
  // closes the one that records.
  const actions = [lightButton, nextButton].filter((action) => action !== undefined);
  // The hint is also the shutter's label until a recording starts. It is then only made invisible,
  // so it keeps its room and the shutter stays under the finger.
  const hint = withRecording
    ? t("shooting_with_recording_tips", "点击拍照，长按录像")
    : t("shooting_tips", "点击拍照");
  return (
    <DarkPageFrame
      actions={isRecording ? [] : actions}
      bottom={
        <div className={styles.bottom}>
          <p style={{ visibility: isRecording ? "hidden" : undefined }}>{hint}</p>
          <Shutter
            camera={camera}
            withRecording={withRecording}
            label={isRecording ? t("s_action_stop_recording_hint", "停止录像") : hint}
            onRecording={setRecording}
            onCapture={onCapture}
          />
        </div>
      }
    >
      {hasFailed ? (
        <p className={styles.failure}>{t("load_failed", "加载失败")}</p>
      ) : (
        <button
          ref={view}
          type="button"
          className={styles.view}
          data-mirrored={direction === "front" || undefined}
          aria-label={t("s_camera_preview_label", "{{direction}}画面预览", {
            variables: { direction: directionText(t, direction) },
          })}
          onClick={focus}
          {...pinch}
        />
      )}
    </DarkPageFrame>
  );
}

/**
 * There is no default case, so under strict null checks a new direction without a text fails to
 * compile.
 */
function directionText(t: Translate, direction: CameraDirection): string {
  switch (direction) {
    case "front":
      return t("s_camera_lens_direction_label.front", "前置");
    case "back":
      return t("s_camera_lens_direction_label.back", "后置");
    case "external":
      return t("s_camera_lens_direction_label.external", "外置");
  }
}
