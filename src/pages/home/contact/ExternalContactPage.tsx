import { useTranslation } from "~/common/useTranslation";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";

/** The server has no list of people from outside, so there is none to load. */
export function ExternalContactPage() {
  const { t } = useTranslation("pages.home.contact");
  return (
    <PageNavBar title={t("external_contact", "外部联系人")} background="var(--lm-color-bg-1)">
      <EmptyHint text={t("select.emptyExternalContact", "尚未存在外部联系人")} />
    </PageNavBar>
  );
}
