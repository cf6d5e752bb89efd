/*
 * Lets the member search for drive folders, mark several of them and hand them back as an answer.
 * The choice lives in a controller that the page, the result list and the bar of chosen folders
 * all reach through useDirectorySelect, so a tap in the list shows at once in the button's count.
 * The words are local to the page and go down to the result list.
 */
import { useState } from "react";
import { DriveNodeSearchAction } from "~/actions/drive/drive_nodes";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { driveNodeSearchOf } from "~/pages/search_global/search_filter";
import { DriveSpaceType } from "~/store/records/enums";
import { CheckMark } from "~/widgets/CheckMark";
import { ConfirmButton } from "~/widgets/ConfirmButton";
import { DriveNodeItem } from "~/widgets/drive_node/DriveNodeItem";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SearchBar } from "~/widgets/SearchBar";
import { TapRow } from "~/widgets/TapRow";
import { DirectorySelectedItems } from "./DirectorySelectedItems";
import styles from "./DirectorySelectPage.module.css";
import { useDirectorySelect } from "./directory_select_controller";

interface DirectorySelectPageProps {
  /**
   * The component does not read it. The controller's constructor takes a field of the same name
   * and shape as the choice to start from.
   */
  readonly selected: readonly dto.DriveNode[];
  readonly answer: (chosen: readonly dto.DriveNode[]) => void;
}

/** Where the member looks for folders and chooses some. */
export function DirectorySelectPage({ answer }: DirectorySelectPageProps) {
  const { t } = useTranslation(
    "pages.search_global.widgets.search_directory_selector.pages.directory_select_page",
  );
  const [typed, setTyped] = useState("");
  // The bar keeps the text as typed, and the search takes it trimmed: " ab " looks for "ab", and
  // spaces alone look for nothing.
  const search = typed.trim();
  const { controller, chosen } = useDirectorySelect();
  // The bar calls this after waiting for the other page, from a closure of an earlier render.
  // `chosen` from that render could be out of date, while the controller's field is read at the
  // moment of the call.
  const confirm = () => answer(controller.chosen); // some may have been taken back on the page above
  // The button needs at least one folder. The bar of chosen folders appears with the first words,
  // and stays after the words are gone if something is chosen.
  return (
    <PageNavBar
      title={t("select_directory", "选择文件夹")}
      background="var(--lm-color-bg-1)"
      actionViews={chosen.length > 0 && <ConfirmButton count={chosen.length} onTap={confirm} />}
    >
      <div className={styles.search}>
        <SearchBar value={typed} placeholder={t("common.search", "搜索")} onChanged={setTyped} />
      </div>
      {(search !== "" || chosen.length > 0) && <DirectorySelectedItems onConfirm={confirm} />}
      <DirectorySearchResult
        search={search}
        prompt={t("search_directory", "输入关键词查找文件夹")}
      />
    </PageNavBar>
  );
}

interface DirectorySearchResultProps {
  readonly search: string;
  readonly prompt: string;
}

function DirectorySearchResult({ search, prompt }: DirectorySearchResultProps) {
  const { t } = useTranslation(
    "pages.search_global.widgets.search_directory_selector.widgets.render_search_result",
  );
  // The same controller as in the page above. The choice does not depend on the results, so
  // folders marked under earlier words stay chosen when the words change.
  const { controller, chosen } = useDirectorySelect();
  // Fixes the node type to folders, so files are not asked for. Just the words vary, and they are
  // the loader's one dependency.
  const wanted = driveNodeSearchOf(search, { nodeType: dto.DriveNodeType.DRIVE_DIRECTORY });
  const folders = usePagedLoader(
    {
      load: search ? (skip) => new DriveNodeSearchAction({ search: wanted, skip }) : undefined,
      keyOf: ({ node }) => node.driveNodeId,
      typingPauseMs: 300,
    },
    [search],
  );
  return (
    <PagedList
      list={folders}
      prompt={prompt}
      emptyText={t("emptyResult", "未找到满足搜索条件的结果")}
    >
      {(found) => {
        // Compared by id and not by object, as toggle does, so a folder that another search loads
        // again still shows its mark.
        const checked = chosen.some(({ driveNodeId }) => driveNodeId === found.node.driveNodeId);
        // A tap turns the choice around. With a and b chosen, tapping a leaves [b], and tapping c
        // gives [a, b, c], with the newest at the end.
        return (
          <TapRow checked={checked} onTap={() => controller.toggle(found.node)}>
            <CheckMark checked={checked} />
            <DriveNodeItem {...found} spaceType={DriveSpaceType.PERSONAL_SPACE} />
          </TapRow>
        );
      }}
    </PagedList>
  );
}
