import { useCallback, useState } from "react";
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import type { DriveSortType } from "~/dto";
import { driveSpaceName } from "~/pages/home/drive/space_names";
import type { DrivePathEntry } from "~/store/drive/drive_place";
import type { DriveSpaceType } from "~/store/records/enums";
import { useEntry } from "~/widgets/navigator/entry";
import { TabPanel } from "~/widgets/TabPanel";
import { DriveFolder } from "./DriveFolder";
import styles from "./NormalSpacePage.module.css";

export interface SpacePageProps {
  readonly spaceType: DriveSpaceType;
  /** Down to the folder that shows first; without it, the top of the space does. */
  readonly path?: readonly DrivePathEntry[];
  /** Without it, the name of the space. */
  readonly title?: string;
  /** What lies below this page, as the path calls it. Without it, the drive's tab. */
  readonly origin?: string;
}

/**
 * A space of the drive, one folder at a time. The folders above the one in view stay alive, so that each is
 * found as it was left.
 */
export function NormalSpacePage(props: SpacePageProps) {
  const { spaceType, path: firstPath = [], title = driveSpaceName(spaceType), origin } = props;
  const { t } = useTranslation("common");
  const entry = useEntry();
  const [path, setPath] = useState(firstPath);
  const [sortType, setSortType] = useState<DriveSortType>();
  const enter = useCallback((folder: DrivePathEntry) => setPath((way) => [...way, folder]), []);
  const goUp = (depth: number) => (depth < 0 ? nav.close(entry.id) : setPath(path.slice(0, depth)));
  // One goes back no further up than where one came in.
  const isBelowFirst = path.length > firstPath.length;

  return (
    <div className={styles.folders}>
      {[undefined, ...path].map((folder, depth) => {
        const isCurrent = depth === path.length;
        return (
          <TabPanel key={folder?.id ?? ""} isCurrent={isCurrent}>
            <DriveFolder
              title={title}
              spaceType={spaceType}
              path={path.slice(0, depth)}
              sortType={sortType}
              onSort={setSortType}
              origin={origin ?? t("common.drive", "云盘")}
              onEnter={enter}
              onGoUp={goUp}
              isBackUp={isBelowFirst}
              isCurrent={isCurrent}
            />
          </TabPanel>
        );
      })}
    </div>
  );
}
