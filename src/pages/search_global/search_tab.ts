import { useTranslation } from "~/common/useTranslation";

/** All kinds at once, or one of them in full. */
export type SearchTabType = "comprehensive" | "message" | "user" | "group" | "drive";

/** What a tab gets from the page. */
export interface SearchTabProps {
  readonly search: string;
  /** Runs before anything that was found opens. */
  readonly onOpen: () => void;
}

export function useEndText(): string {
  const { t } = useTranslation("pages.search_global.widgets.bottom_hint_item");
  return t("no_more_result", "已经展示全部结果");
}
