import { useEffect } from "react";
import { nav } from "~/base/nav";
import { iconMore } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import { driveNodeMenuShow } from "~/pages/home/drive/node_menu";
import { useNodeAccess } from "~/pages/home/drive/useNodeAccess";
import { driveNodeName } from "~/store/drive/drive_node";
import type { DrivePlace } from "~/store/drive/drive_place";
import { AwaitedView } from "~/widgets/AwaitedView";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { FileDetailContent } from "./FileDetailContent";

export type FileDetailSource =
  | "MESSAGE_DRIVE_CARD"
  /** A listing, to which one goes back. Only from there something can be done with the node. */
  | "NORMAL_SPACE_PAGE"
  | "SEARCH_GLOBAL_PAGE";

interface FileDetailProps {
  readonly driveNodeId: string;
  readonly source: FileDetailSource;
  /** Where the listing has it. */
  readonly place?: DrivePlace;
  /** Gets its name as it is now, and each other one that it is given here. */
  readonly onNamed?: (name: string) => void;
  /** It lies there no more. */
  readonly onGone?: () => void;
}

/** All there is to know about a folder or file. */
export function FileDetailPage(props: FileDetailProps) {
  const { driveNodeId, source, place, onNamed, onGone } = props;
  const { t } = useTranslation("pages.home.drive.file_detail_page");
  const { id } = useEntry();
  const { value: known, failure } = useNodeAccess(driveNodeId);
  const node = known?.driveNode;
  const name = node && driveNodeName(node);
  useEffect(() => {
    if (name) onNamed?.(name);
  }, [name, onNamed]);
  const leave = () => {
    nav.close(id);
    onGone?.();
  };
  const more = node &&
    place && {
      icon: iconMore,
      label: t("common.more", "更多"),
      onTap: (button: HTMLElement) => driveNodeMenuShow(button, { node, place, onGone: leave }),
    };
  return (
    <PageNavBar title={t("detail_info", "详细信息")} actions={more ? [more] : []}>
      {known ? (
        <FileDetailContent {...known} source={source} place={place} />
      ) : (
        <AwaitedView failure={failure} />
      )}
    </PageNavBar>
  );
}
