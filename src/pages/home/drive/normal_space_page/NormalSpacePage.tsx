import { useCallback, useState } from "react";
import { DriveQuickAccessLoadAction } from "~/actions/drive/drive_quick_access";
import { nav } from "~/base/nav";
import { useLevels } from "~/common/useLevels";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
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
  const [sortType, setSortType] = useState<DriveSortType>();
  // The menus of folders offer it. One can come here before the drive's tab has learnt of it, or without it.
  const isQuickAccessKnown = useStoreSelector((state) => state.drive.quickAccess !== undefined);
  useLoaded({ load: isQuickAccessKnown ? undefined : () => new DriveQuickAccessLoadAction() }, [
    isQuickAccessKnown,
  ]);
  // Of each folder on the way down the path to it, from the top of the space on.
  const {
    path: paths,
    enter,
    leaveTo,
    renew,
  } = useLevels<readonly DrivePathEntry[]>(
    Array.from({ length: firstPath.length + 1 }, (_, depth) => firstPath.slice(0, depth)),
  );
  const goUp = useCallback(
    (depth: number) => (depth < 0 ? nav.close(entry.id) : leaveTo(depth + 1)),
    [entry.id, leaveTo],
  );
  const rename = useCallback(
    (folder: DrivePathEntry) =>
      renew((path) => path.map((step) => (step.id === folder.id ? folder : step))),
    [renew],
  );

  return (
    <div className={styles.folders}>
      {paths.map((path, depth) => {
        const isCurrent = depth === paths.length - 1;
        return (
          <TabPanel key={path.at(-1)?.id ?? ""} isCurrent={isCurrent}>
            <DriveFolder
              title={title}
              spaceType={spaceType}
              path={path}
              sortType={sortType}
              onSort={setSortType}
              origin={origin ?? t("common.drive", "云盘")}
              onEnter={enter}
              onGoUp={goUp}
              onRename={rename}
              // One goes back no further up than where one came in.
              isBackUp={depth > firstPath.length}
              isCurrent={isCurrent}
            />
          </TabPanel>
        );
      })}
    </div>
  );
}
