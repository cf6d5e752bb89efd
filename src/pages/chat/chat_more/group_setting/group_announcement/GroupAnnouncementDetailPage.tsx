/*
 * Frames a single announcement as a page of its own, with a fixed title, and leaves finding and
 * drawing the message to the view inside.
 */
import { useTranslation } from "~/common/useTranslation";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { AnnouncementView } from "./AnnouncementView";

export function GroupAnnouncementDetailPage({ msgId }: { msgId: string }) {
  const { t } = useTranslation("common");
  return (
    <PageNavBar
      title={t("common.group_announcement", "群公告")}
      background="var(--lm-color-bg-1)"
      safeArea
    >
      <AnnouncementView msgId={msgId} />
    </PageNavBar>
  );
}
