/*
 * Shows the meeting tab: a cell to start a meeting, one to join, and the history of past ones
 * below. A member who isn't allowed meetings gets a hint in place of all three, so the history
 * isn't mounted either.
 */
import { showInfoToast } from "~/base/toast";
import { iconPhoneCamera, iconVideoCameraJoin } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { useSearchButton } from "~/pages/home/search_button";
import { meetingSheetOpen, ownMeetingStart } from "~/widgets/call/meeting_sheet";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { RtcHistoryList } from "./rtc_history/RtcHistoryList";

/** My calls and meetings, and the way to another meeting. */
export function RtcPage() {
  const { t } = useTranslation("pages.home.rtc");
  // Only a set flag forbids; while it is missing the cells are shown.
  const isForbidden = useStoreSelector((state) => state.profile.disallowRtc);
  // A falsy result is told as missing permission, even though the page itself wasn't forbidden.
  const start = async () => {
    if (!(await ownMeetingStart())) showInfoToast(t("common.no_permission", "无权限"));
  };
  const join = () => void meetingSheetOpen({ isJoin: true, isJoinByRoomNumber: true });
  // useSearchButton is a hook, so it stays in the bar's actions, outside the condition, and runs
  // on every render.
  return (
    <PageNavBar
      title={t("common.meeting", "视频会议")}
      backButton={null}
      actions={[useSearchButton()]}
    >
      {isForbidden ? (
        <EmptyHint text={t("common.no_permission.rtc", "您没有使用视频会议的权限")} />
      ) : (
        <>
          <CellGroup>
            <ListCell
              icon={iconPhoneCamera}
              title={t("call.camera", "发起视频会议")}
              onTap={start}
            />
            <ListCell
              icon={iconVideoCameraJoin}
              title={t("join.camera", "加入视频会议")}
              onTap={join}
            />
          </CellGroup>
          <RtcHistoryList />
        </>
      )}
    </PageNavBar>
  );
}
