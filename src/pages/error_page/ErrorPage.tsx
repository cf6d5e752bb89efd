import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import { EmptyHint } from "~/widgets/EmptyHint";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";

/** Takes the place of a page that can't be drawn, so that the user can go back. */
export function ErrorPage() {
  const { t } = useTranslation("pages.error_page");
  const isFirst = useEntry() === nav.entries[0];
  return (
    <PageNavBar
      title={t("title", "页面出错")}
      background="var(--lm-color-bg-1)"
      backButton={isFirst ? null : undefined}
    >
      <EmptyHint text={t("error_tips", "页面出错了！请返回后重新尝试！")} />
    </PageNavBar>
  );
}
