import { useState } from "react";
import { keptHome } from "~/api/kept_home";
import { useStoreSelector } from "~/common/useStoreSelector";
import { devicesToTell } from "~/store/me/devices_to_tell";
import type { VamuxContext } from "~/store/records";
import { UiCurrentTab } from "~/store/records/tabs";
import { useIsPageInView } from "~/widgets/navigator/entry";

/**
 * The number on the bar that tells of my other devices, above the chats; 0 while there is none. It comes
 * and goes only while nobody looks at the chats, or it would move them just as one is tapped.
 */
export function useDeviceBar({ hasChats }: { hasChats: boolean }): number {
  const wanted = useStoreSelector(devicesToTell) ?? keptHome()?.deviceCount ?? 0;
  const [shown, setShown] = useState(wanted);
  const isTabInView = useStoreSelector(isMessageTabInView);
  const isPageInView = useIsPageInView();

  const movesChats = hasChats && shown > 0 !== wanted > 0;
  const isWatched = isPageInView && isTabInView;
  if (shown !== wanted && !(movesChats && isWatched)) setShown(wanted);
  return shown;
}

function isMessageTabInView({ uiGlobal }: VamuxContext): boolean {
  return uiGlobal.currentTab === UiCurrentTab.MESSAGE && !uiGlobal.backgroundMode;
}
