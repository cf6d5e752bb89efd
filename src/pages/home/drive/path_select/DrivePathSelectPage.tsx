import { useLayoutEffect, useRef } from "react";
import { nav } from "~/base/nav";
import { useLevels } from "~/common/useLevels";
import { useTranslation } from "~/common/useTranslation";
import { DriveSpaceCell } from "~/pages/home/drive/DriveSpaceCell";
import { driveSpaceName } from "~/pages/home/drive/space_names";
import { DriveSpaceType } from "~/store/records/enums";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { useBackRule, useEntry } from "~/widgets/navigator/entry";
import { PathBar } from "~/widgets/PathBar";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { DirectorySelect, type NamedPlace } from "./DirectorySelect";

interface DrivePathSelectProps {
  readonly titleBuilder: (isSpaceChosen: boolean) => string;
  /** Gets the folder in view; empty for the top of the member's own space. The page stays until `close`. */
  readonly onConfirm: (chosen: {
    readonly targetFolderId: string;
    readonly close: () => void;
    /** Whether the member still sees it there, and hasn't gone back meanwhile. */
    readonly isWanted: () => boolean;
  }) => Promise<void>;
}

const { PERSONAL_SPACE, SHARE_SPACE } = DriveSpaceType;

/** Lets the member choose a folder of the drive: first a space, then the way down. */
export function DrivePathSelectPage({ titleBuilder, onConfirm }: DrivePathSelectProps) {
  const { t } = useTranslation("common");
  const entry = useEntry();
  /** From the top of a space on; empty as long as none is chosen. */
  const { path, enter, leaveTo } = useLevels<NamedPlace>([]);
  const place = path.at(-1);
  const placeInView = useRef(place);
  useLayoutEffect(() => {
    placeInView.current = place;
  }, [place]);
  useBackRule(place && (() => leaveTo(path.length - 1)));

  const confirm = {
    label: t("confirm", "确定"),
    // What others share lies in folders of theirs. Their space has no top of its own.
    disabled: place?.spaceType === SHARE_SPACE && !place.folderId,
    onTap: () =>
      onConfirm({
        targetFolderId: place?.folderId ?? "",
        close: () => nav.close(entry.id),
        isWanted: () => nav.topPage === entry && placeInView.current === place,
      }),
  };
  return (
    <PageNavBar
      // Whoever goes back before the answer has come must be able to choose another folder at once.
      key={path.length}
      title={titleBuilder(place !== undefined)}
      actions={place ? [confirm] : []}
      background={place && "var(--lm-color-bg-1)"}
    >
      {place ? (
        <>
          <PathBar
            isShort
            steps={[t("drive", "云盘"), ...path.map(({ name }) => name || "-")]}
            onTap={leaveTo}
          />
          <DirectorySelect place={place} onEnter={enter} />
        </>
      ) : (
        <CellGroup>
          {[PERSONAL_SPACE, SHARE_SPACE].map((spaceType) => (
            <DriveSpaceCell
              key={spaceType}
              spaceType={spaceType}
              onTap={() => enter({ spaceType, folderId: "", name: driveSpaceName(spaceType) })}
            />
          ))}
        </CellGroup>
      )}
    </PageNavBar>
  );
}
