import { useIsSideways } from "~/common/frame";
import { useStoreSelector } from "~/common/useStoreSelector";

/**
 * Whether there is more to see than the pictures: always while the phone is upright, and sideways after a
 * tap, until the next one.
 */
export function usePanelVisible(): boolean {
  const isSideways = useIsSideways();
  const isShown = useStoreSelector(
    ({ uiMeetingPage }) => uiMeetingPage.meeting?.slidingPanelVisible ?? false,
  );
  return !isSideways || isShown === true;
}
