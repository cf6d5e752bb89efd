import { nav } from "~/base/nav";
import { iconFileProgress } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { driveTransferCounts } from "~/store/drive/drive_transfers";
import type { NavBarButton } from "~/widgets/page_frame/PageNavBar";

/** Leads from a page of the drive to what is on its way, and tells how many that are. */
export function useTransferButton(): NavBarButton {
  const { t } = useTranslation("pages.home.drive.file_progress_page");
  const count = useStoreSelector((state) => {
    const { upload, download } = driveTransferCounts(state);
    return upload.running + download.running;
  });
  return {
    icon: iconFileProgress,
    label: t("file_progress_list", "文件传输列表"),
    count,
    onTap: () => nav.push("/home/drive/fileProgress"),
  };
}
