import { useCallback, useEffect, useEffectEvent, useRef, useState } from "react";
import { leadsIntoApp, openUrl } from "~/actions/open_url";
import { nav } from "~/base/nav";
import { showInfoToast } from "~/base/toast";
import { iconCameraFlash, iconCameraFlashOff, iconImage } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { type CodeReader, platform } from "~/platform";
import { addressOpen } from "~/widgets/address_open";
import { useCamera } from "~/widgets/camera/useCamera";
import { pickMedia } from "~/widgets/media_picker/pick_media";
import { useEntry, useIsOnTop } from "~/widgets/navigator/entry";
import { DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./QrCodeScannerPage.module.css";

/** Between two looks through the camera. */
const PAUSE_MS = 200;
/** After so many looks in vain a code is out of view. A few are, when a hand shakes. */
const GONE_AFTER = 8;
/** What our own codes end in; others mean nothing to the app. */
const OURS = "?action=qrCode";

/** Reads a code before the camera, or in a picture, and goes where it leads. */
export function QrCodeScannerPage() {
  const { t } = useTranslation("pages.home.message.qr_code_scanner");
  const { id } = useEntry();
  const isOnTop = useIsOnTop();
  const { camera, hasFailed } = useCamera({ withSound: false });
  const [isLit, setLit] = useState(false);
  const reader = useRef<CodeReader>(undefined);
  /** What was followed is left alone as long as it stays in view. */
  const followed = useRef<string>(undefined);
  const looksInVain = useRef(0);

  useEffect(() => {
    reader.current = platform.codeReader();
    return () => reader.current?.end();
  }, []);
  const follow = async (text: string) => {
    if (leadsIntoApp(text)) await openUrl(text, () => nav.close(id));
    else await addressOpen(text);
  };
  const takeSeen = useEffectEvent(async (text: string | undefined) => {
    looksInVain.current = text ? 0 : looksInVain.current + 1;
    if (looksInVain.current === GONE_AFTER) followed.current = undefined;
    if (!text || text === followed.current) return;
    followed.current = text;
    if (text.endsWith(OURS)) await follow(text);
  });
  useEffect(() => {
    if (!camera || !isOnTop) return;
    let timer: ReturnType<typeof setTimeout>;
    let isWanted = true;
    const look = async () => {
      const text = await reader.current?.read(camera.view).catch(() => undefined);
      if (!isWanted) return;
      await takeSeen(text); // one code at a time
      if (isWanted) timer = setTimeout(look, PAUSE_MS);
    };
    void look();
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [camera, isOnTop]);

  const stand = useCallback(
    (place: HTMLElement | null) => {
      if (camera) place?.replaceChildren(camera.view);
    },
    [camera],
  );
  const pictureRead = async () => {
    const picked = await pickMedia({ requestType: ["image"], maxCount: 1 });
    const [item] = picked?.items ?? [];
    if (!item) return;
    const text = await reader.current?.read(item.file).catch(() => undefined);
    if (text?.endsWith(OURS)) await follow(text);
    else showInfoToast(t("no_code", "图片中没有可用的二维码"));
  };
  const light = camera?.light && {
    icon: isLit ? iconCameraFlash : iconCameraFlashOff,
    label: t("light", "手电筒"),
    async onTap() {
      await camera.light?.(!isLit);
      setLit(!isLit);
    },
  };
  const album = { icon: iconImage, label: t("album", "相册"), onTap: pictureRead };
  return (
    <DarkPageFrame actions={light ? [light, album] : [album]}>
      {hasFailed ? (
        <p className={styles.failure}>{t("common.camera_picker.load_failed", "加载失败")}</p>
      ) : (
        <div ref={stand} className={styles.view} />
      )}
      {camera && <div className={styles.line} />}
    </DarkPageFrame>
  );
}
