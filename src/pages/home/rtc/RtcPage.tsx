import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { useSearchButton } from "~/pages/home/search_button";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { RtcHistoryList } from "./rtc_history/RtcHistoryList";

/** My calls and meetings. */
export function RtcPage() {
  const { t } = useTranslation("pages.home.rtc");
  const isForbidden = useStoreSelector((state) => state.profile.disallowRtc);
  return (
    <PageNavBar
      title={t("common.meeting", "视频会议")}
      backButton={null}
      actions={[useSearchButton()]}
    >
      {isForbidden ? (
        <EmptyHint text={t("common.no_permission.rtc", "您没有使用视频会议的权限")} />
      ) : (
        <RtcHistoryList />
      )}
    </PageNavBar>
  );
}
