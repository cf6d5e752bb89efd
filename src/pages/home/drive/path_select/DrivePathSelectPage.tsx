import { useState } from "react";
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import { DriveSpaceCell } from "~/pages/home/drive/DriveSpaceCell";
import { driveSpaceName } from "~/pages/home/drive/space_names";
import type { DrivePathEntry } from "~/store/drive/drive_place";
import { DriveSpaceType } from "~/store/records/enums";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { useBackRule, useEntry } from "~/widgets/navigator/entry";
import { PathBar } from "~/widgets/PathBar";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { DirectorySelect } from "./DirectorySelect";
import styles from "./DrivePathSelectPage.module.css";

interface DrivePathSelectProps {
  readonly titleBuilder: (isSpaceChosen: boolean) => string;
  /** Gets the folder in view; empty for the top of the member's own space. The page stays until `close`. */
  readonly onConfirm: (chosen: {
    readonly targetFolderId: string;
    readonly close: () => void;
  }) => Promise<void>;
}

const { PERSONAL_SPACE, SHARE_SPACE } = DriveSpaceType;

/** Lets the member choose a folder of the drive: first a space, then the way down. */
export function DrivePathSelectPage({ titleBuilder, onConfirm }: DrivePathSelectProps) {
  const { t } = useTranslation("common");
  const { id } = useEntry();
  const [spaceType, setSpaceType] = useState<DriveSpaceType>();
  /** Below the top of the space. */
  const [path, setPath] = useState<readonly DrivePathEntry[]>([]);
  const goUp = (depth: number) => {
    setPath(path.slice(0, Math.max(depth, 0)));
    if (depth < 0) setSpaceType(undefined);
  };
  useBackRule(spaceType && (() => goUp(path.length - 1)));

  const targetFolderId = path.at(-1)?.id ?? "";
  const confirm = {
    label: t("confirm", "确定"),
    // What others share lies in folders of theirs. Their space has no top of its own.
    disabled: spaceType === SHARE_SPACE && !targetFolderId,
    onTap: () => onConfirm({ targetFolderId, close: () => nav.close(id) }),
  };
  return (
    <PageNavBar
      title={titleBuilder(spaceType !== undefined)}
      actions={spaceType ? [confirm] : []}
      background={spaceType && "var(--lm-color-bg-1)"}
    >
      {spaceType ? (
        <>
          <PathBar
            isShort
            steps={[
              t("drive", "云盘"),
              driveSpaceName(spaceType),
              ...path.map(({ name }) => name || "-"),
            ]}
            onTap={(index) => goUp(index - 1)}
          />
          <div className={styles.folders}>
            <div key={targetFolderId} className={styles.folder}>
              <DirectorySelect
                spaceType={spaceType}
                folder={path.at(-1)}
                onEnter={(folder) => setPath([...path, folder])}
              />
            </div>
          </div>
        </>
      ) : (
        <CellGroup>
          {[PERSONAL_SPACE, SHARE_SPACE].map((space) => (
            <DriveSpaceCell key={space} spaceType={space} onTap={() => setSpaceType(space)} />
          ))}
        </CellGroup>
      )}
    </PageNavBar>
  );
}
