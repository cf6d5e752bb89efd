/*
 * Scans for codes with the camera, or in a picture from the album, and opens the app's own ones.
 * useCodeReader does the reading for both; this page decides what a text is worth and where it
 * goes. The page closes when a link is found or when a call begins.
 */
import { useEffect, useRef } from "react";
import { openUrl } from "~/actions/open_url";
import { nav } from "~/base/nav";
import { showInfoToast } from "~/base/toast";
import { iconCameraFlash, iconCameraFlashOff, iconImage } from "~/common/icons";
import { useElementPlace } from "~/common/useElementPlace";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isRoomOpen } from "~/store/calls/open_room";
import { addressConfirm } from "~/widgets/address_confirm";
import { useCamera } from "~/widgets/camera/useCamera";
import { pickMedia } from "~/widgets/media_picker/pick_media";
import { useEntry, useIsOnTop } from "~/widgets/navigator/entry";
import { DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./QrCodeScannerPage.module.css";
import { useCodeReader } from "./useCodeReader";

/** What our own codes end in; others mean nothing to the app. */
const OURS = "?action=qrCode";

/** Reads a code before the camera, or in a picture, and goes where it leads. */
export function QrCodeScannerPage() {
  const { t } = useTranslation("pages.home.message.qr_code_scanner");
  const { id } = useEntry();
  const isOnTop = useIsOnTop();
  useCloseWithCall();
  const { camera, light, hasFailed } = useCamera({ withSound: false });
  const view = useElementPlace(camera?.view);
  // The page closes in onFound, so a link that isn't found leaves the scanner open.
  const follow = (text: string) =>
    openUrl(text, { onFound: () => nav.close(id), mayLeave: addressConfirm });
  // Without a film the reader stops looking, so nothing is scanned while another page lies on top.
  // The result tells it whether the code is dealt with: a foreign code gives true and is ignored
  // in silence, while false from follow lets the same code be tried again later.
  const codeRead = useCodeReader(isOnTop ? camera?.view : undefined, async (text) =>
    text.endsWith(OURS) ? follow(text) : true,
  );
  const pictureRead = async () => {
    const picked = await pickMedia({ requestType: ["image"], maxCount: 1 });
    // Both a missing result and an empty one leave item undefined, and nothing happens.
    const [item] = picked?.items ?? [];
    if (!item) return;
    const text = await codeRead(item.file);
    // A picture without a code and one with a foreign code get the same message. Unlike before the
    // camera, the member chose this picture and is told.
    if (text?.endsWith(OURS)) await follow(text);
    else showInfoToast(t("no_code", "图片中没有可用的二维码"));
  };
  // Without a light this is falsy, and the album button stands alone.
  const lightButton = light && {
    icon: light.isOn ? iconCameraFlash : iconCameraFlashOff,
    label: t("light", "手电筒"),
    onTap: light.toggle,
  };
  const album = { icon: iconImage, label: t("album", "相册"), onTap: pictureRead };
  return (
    <DarkPageFrame actions={lightButton ? [lightButton, album] : [album]}>
      {hasFailed ? (
        <p className={styles.failure}>{t("common.camera_picker.load_failed", "加载失败")}</p>
      ) : (
        <div ref={view} className={styles.view} />
      )}
      {camera && <div className={styles.line} />}
    </DarkPageFrame>
  );
}

/** Whoever joins a meeting by its code has found what they came for, and the call needs the camera. */
function useCloseWithCall(): void {
  const { id } = useEntry();
  const isInCall = useStoreSelector(isRoomOpen);
  // Starts with the present state, so a scanner opened during a call stays open; only a change
  // from no call to a call closes it.
  const wasInCall = useRef(isInCall);
  useEffect(() => {
    if (isInCall && !wasInCall.current) nav.close(id);
    // Must come after the comparison, or a call that just began would look like an old one.
    wasInCall.current = isInCall;
  }, [id, isInCall]);
}
