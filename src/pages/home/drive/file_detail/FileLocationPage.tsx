import { useTranslation } from "~/common/useTranslation";
import { LmTextEditPage } from "~/widgets/lm_text_edit_page/LmTextEditPage";

/** The whole way to a folder or file. */
export function FileLocationPage({ location }: { location: string }) {
  const { t } = useTranslation("pages.home.drive.file_location_page");
  return <LmTextEditPage title={t("in_directory", "所在目录")} initText={location} maxLines={10} />;
}
