import { Suspense } from "react";
import { MeetingShrinkAction } from "~/actions/calls/rtc_room";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import { page, useRouteView } from "~/widgets/navigator/route";
import styles from "./CallWindow.module.css";
import { useWindowDrag } from "./useWindowDrag";

const roomPage = page(() => import("~/pages/meeting/room/MeetingPage"), "MeetingPage");

/**
 * The open room, on the whole screen or in a small window that one can move about. Both are the same
 * elements in another style: a video that is moved in the page flickers.
 */
export function CallWindow() {
  const { t } = useTranslation("pages.meeting.overlay");
  const isShrunk = useStoreSelector(({ uiMeetingPage }) => uiMeetingPage.meeting?.mini) ?? false;
  const drag = useWindowDrag(() => emit(new MeetingShrinkAction({ mini: false })));
  return (
    <div className={styles.window} data-shrunk={isShrunk || undefined}>
      <Suspense>
        <Room isShrunk={isShrunk} />
      </Suspense>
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

function Room(props: { isShrunk: boolean }) {
  const MeetingPage = useRouteView(roomPage);
  return <MeetingPage {...props} />;
}
