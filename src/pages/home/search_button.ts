import { nav } from "~/base/nav";
import { iconSearch } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import type { NavBarButton } from "~/widgets/page_frame/PageNavBar";

/** Leads from a page of the home to the search over everything. */
export function useSearchButton(initialTab?: "drive"): NavBarButton {
  const { t } = useTranslation("pages.home");
  return {
    icon: iconSearch,
    label: t("common.search", "搜索"),
    onTap: () => nav.push("/searchGlobal", { initialTab }),
  };
}
