/*
 * Shows the history of calls and meetings as a paged list, with a toast when loading fails.
 */
import { useEffect } from "react";
import { showErrorToast } from "~/base/toast";
import { useTranslation } from "~/common/useTranslation";
import { PagedList } from "~/widgets/PagedList";
import styles from "./RtcHistoryList.module.css";
import { RtcHistoryRow } from "./RtcHistoryRow";
import { useRtcHistory } from "./useRtcHistory";

export function RtcHistoryList() {
  const { t } = useTranslation("pages.home.rtc.widgets.rtc_history");
  const list = useRtcHistory();
  const { failure } = list;
  // In an effect, so that a failure is told when it arrives and not on each render. The server's
  // reason goes first, the general text only stands in for a missing one.
  useEffect(() => {
    if (failure) {
      showErrorToast(failure.reason ?? t("rtc_history_get.failed", "获取视频会议记录失败"));
    }
  }, [failure, t]);
  return (
    <section className={styles.history}>
      <h2 className={styles.title}>{t("rtc_history.title", "历史记录")}</h2>
      <PagedList list={list} rowHeight={74} emptyText={t("rtc_history.empty", "历史记录为空")}>
        {(item) => <RtcHistoryRow item={item} />}
      </PagedList>
    </section>
  );
}
