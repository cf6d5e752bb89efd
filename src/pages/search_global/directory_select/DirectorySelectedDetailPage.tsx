/*
 * Lists the folders chosen so far, lets the member take some back and confirm the rest. It works
 * on the same controller as the search page, so a removal here holds there as well. It returns no
 * folders itself, just a yes.
 */
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { DriveSpaceType } from "~/store/records/enums";
import { ConfirmButton } from "~/widgets/ConfirmButton";
import { DriveNodeItem } from "~/widgets/drive_node/DriveNodeItem";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { RemoveButton } from "~/widgets/RemoveButton";
import { VirtualList } from "~/widgets/row_list/VirtualList";
import { TapRow } from "~/widgets/TapRow";
import { useDirectorySelect } from "./directory_select_controller";

interface DirectorySelectedDetailPageProps {
  /** Confirms the whole choice. */
  readonly answer: (isConfirmed: true) => void;
}

/** The chosen folders, to look through before they are confirmed. */
export function DirectorySelectedDetailPage({ answer }: DirectorySelectedDetailPageProps) {
  const { t } = useTranslation("pages.search_global.widgets.search_directory_selector");
  const { controller, chosen } = useDirectorySelect();
  const { length: count } = chosen;
  // Taking back the last folder brings the count to 0, which removes the button and puts the hint
  // in place of the list.
  return (
    <PageNavBar
      title={t("pages.directory_selected_detail_page.selected", "已选择")}
      background="var(--lm-color-bg-1)"
      actionViews={count > 0 && <ConfirmButton count={count} onTap={() => answer(true)} />}
    >
      {count === 0 ? (
        <EmptyHint text={t("widgets.render_selected.empty_selected_detail", "已选列表为空")} />
      ) : (
        <VirtualList
          count={count}
          keyOf={(index) => (chosen[index] as dto.DriveNode).driveNodeId}
          rowHeight={68}
        >
          {(index) => {
            // The cast holds for indexes from 0 to count - 1, as count is the length of this very
            // array.
            const folder = chosen[index] as dto.DriveNode;
            // Each folder listed here is chosen, so toggle can only take it back.
            return (
              <TapRow>
                <DriveNodeItem node={folder} spaceType={DriveSpaceType.PERSONAL_SPACE} />
                <RemoveButton onTap={() => controller.toggle(folder)} />
              </TapRow>
            );
          }}
        </VirtualList>
      )}
    </PageNavBar>
  );
}
