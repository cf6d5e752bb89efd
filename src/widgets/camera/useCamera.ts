import { useEffect, useState } from "react";
import { logInfo } from "~/base/log";
import { useIsInForeground } from "~/common/useIsInForeground";
import { type Camera, type CameraInfo, platform } from "~/platform";
import { useIsOnScreen } from "~/widgets/navigator/entry";

/**
 * An open camera, as long as the app is in view and its page isn't covered: a meeting that begins there needs
 * the camera itself. At first it looks away from the user.
 */
export function useCamera({ withSound }: { withSound: boolean }) {
  const [cameras, setCameras] = useState<readonly CameraInfo[]>([]);
  const [index, setIndex] = useState(0);
  const [camera, setCamera] = useState<Camera>();
  const [isLit, setLit] = useState(false);
  const [hasFailed, setFailed] = useState(false);

  const isInForeground = useIsInForeground();
  const isOnScreen = useIsOnScreen();
  const isShown = isInForeground && isOnScreen;

  useEffect(() => {
    if (!isShown) return;
    let isWanted = true;
    let opened: Camera | undefined;
    const open = async () => {
      const found = await platform.cameras.list();
      const camera = await platform.cameras.open(found[index], { withSound });
      if (!isWanted) return camera.close();
      opened = camera;
      setFailed(false); // another app may have had it before
      setCameras(found);
      setCamera(camera);
    };
    open().catch((error) => {
      logInfo(`no camera: ${error}`);
      if (isWanted) setFailed(true);
    });
    return () => {
      isWanted = false;
      opened?.close();
      setCamera(undefined);
      setLit(false);
    };
  }, [index, isShown, withSound]);

  const next = (index + 1) % Math.max(1, cameras.length);
  return {
    camera,
    /** Missing where there is none that can stay on. Each camera begins without. */
    light: camera?.light && {
      isOn: isLit,
      async toggle() {
        await camera.light?.(!isLit);
        setLit(!isLit);
      },
    },
    hasFailed,
    direction: cameras[index]?.direction ?? "back",
    /** Where the button for the next one leads to. */
    nextDirection: cameras.length > 1 ? cameras[next]?.direction : undefined,
    nextOpen: () => setIndex(next),
  };
}
