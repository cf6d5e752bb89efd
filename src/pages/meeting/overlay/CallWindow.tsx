import { Suspense, useSyncExternalStore } from "react";
import { MeetingShrinkAction } from "~/actions/calls/room_stage";
import { nav } from "~/base/nav";
import { ErrorBoundary } from "~/common/ErrorBoundary";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { HangUpButton } from "~/pages/meeting/calling/HangUpButton";
import { useWindowDrag } from "~/pages/meeting/common/useWindowDrag";
import { emit } from "~/store/store";
import { useRouteView } from "~/widgets/navigator/route";
import styles from "./CallWindow.module.css";
import { RemoteSound } from "./RemoteSound";
import { roomPage } from "./room_page";

/**
 * The open room, on the whole screen or in a small window that one can move about. Both are the same
 * elements in another style: a video that is moved in the page flickers.
 */
export function CallWindow() {
  const { t } = useTranslation("pages.meeting.overlay");
  const isShrunk = useStoreSelector(({ uiMeetingPage }) => uiMeetingPage.meeting?.mini) ?? false;
  const isTopNeeded = useSyncExternalStore(nav.listen, isSearchInView);
  const drag = useWindowDrag(() => emit(new MeetingShrinkAction({ mini: false })));
  return (
    <div
      className={styles.window}
      data-shrunk={isShrunk || undefined}
      data-low={isTopNeeded || undefined}
    >
      <ErrorBoundary fallback={<RoomAwaited />}>
        <Suspense fallback={<RoomAwaited />}>
          <Room isShrunk={isShrunk} />
        </Suspense>
      </ErrorBoundary>
      <RemoteSound />
      {isShrunk && (
        <button
          type="button"
          className={styles.handle}
          aria-label={t("enlarge", "返回通话")}
          {...drag}
        />
      )}
    </div>
  );
}

/** On the pages to which a meeting leads one comes for what is at their top. */
const pagesWithSearch = ["/meeting/sidebar/member_list", "/common/chat_selector"];
const isSearchInView = () => pagesWithSearch.includes(nav.topPage?.name ?? "");

function Room(props: { isShrunk: boolean }) {
  const MeetingPage = useRouteView(roomPage);
  return <MeetingPage {...props} />;
}

/** Nobody is caught in a room whose page can't be had. */
function RoomAwaited() {
  return (
    <div className={styles.awaited}>
      <LoadingIcon />
      <HangUpButton />
    </div>
  );
}
