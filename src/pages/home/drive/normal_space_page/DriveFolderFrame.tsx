import type { ReactNode } from "react";
import { useTranslation } from "~/common/useTranslation";
import { useBackRule } from "~/widgets/navigator/entry";
import { type NavBarButton, PageNavBar } from "~/widgets/page_frame/PageNavBar";
import type { NodeSelection } from "./useNodeSelection";

interface DriveFolderFrameProps {
  readonly title: string;
  readonly actions: readonly NavBarButton[];
  /** What back does instead of closing the page. While something is selected it ends that. */
  readonly onBack: (() => void) | undefined;
  readonly selection: NodeSelection;
  readonly children: ReactNode;
}

/** The page of a folder. Its bar goes over to the selected ones while there are some. */
export function DriveFolderFrame(props: DriveFolderFrameProps) {
  const { title, actions, onBack, selection, children } = props;
  const { t } = useTranslation("pages.home.drive.normal_space.widgets.multi_select_header_bar");
  const { nodes, isAll, toggleAll, end } = selection;
  useBackRule(nodes && end);
  const bar = nodes
    ? {
        title: t("selected", "已选择 {{count}} 项", { count: nodes.length }),
        backButton: { label: t("common.cancel", "取消"), onTap: end },
        actions: [
          {
            label: isAll ? t("deselect_all", "取消全选") : t("select_all", "全选"),
            onTap: toggleAll,
          },
        ],
      }
    : { title, onBack, actions };
  return (
    <PageNavBar {...bar} background="var(--lm-color-bg-1)">
      {children}
    </PageNavBar>
  );
}
