/*
 * Shows a folding panel of quick access folders and opens the one that is tapped. The list is read
 * from the store, while the load action reports failure and can be run again. Each row asks for
 * the folder's current access before it navigates, and has the panel reload when the folder turns
 * out to be gone or closed. What the listing page then receives depends on whether the folder has
 * a path in the member's own space.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { DriveNodeAccessGetAction } from "~/actions/drive/drive_nodes";
import { DriveQuickAccessLoadAction } from "~/actions/drive/drive_quick_access";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { iconDriveQuick, iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useLoaded } from "~/common/useLoaded";
import { useLongPress } from "~/common/useLongPress";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { driveNodeName } from "~/store/drive/drive_node";
import { drivePathOf } from "~/store/drive/drive_place";
import { DriveSpaceType } from "~/store/records/enums";
import { UiCurrentTab } from "~/store/records/tabs";
import { currentState, perform } from "~/store/store";
import { DriveFolderIcon } from "~/widgets/drive_node/DriveFolderIcon";
import { EmptyHint } from "~/widgets/EmptyHint";
import { FoldingPanel } from "~/widgets/FoldingPanel";
import { useIsPageInView } from "~/widgets/navigator/entry";
import { ListEnd } from "~/widgets/PagedList";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import { TapRow } from "~/widgets/TapRow";
import { useReloadOnReturn } from "~/widgets/useReloadOnReturn";
import styles from "./QuickAccess.module.css";
import { quickAccessEntry } from "./quick_access_change";

/** The folders that the member wants at hand. They are looked up each time one comes here. */
export function QuickAccess() {
  const { t } = useTranslation("pages.home.drive");
  const isTabCurrent = useStoreSelector(
    (state) => state.uiGlobal.currentTab === UiCurrentTab.DRIVE,
  );
  // The page can be on top of its stack while another tab is showing, so both conditions are
  // needed.
  const isInView = useIsPageInView() && isTabCurrent;
  const loaded = useLoaded({ load: () => new DriveQuickAccessLoadAction() }, []);
  useReloadOnReturn(loaded, isTabCurrent);
  const { failure, reload } = loaded;
  // An effect event reads the latest isInView without making it a dependency. Coming back into
  // view therefore doesn't repeat the toast for an old failure.
  const failureTell = useEffectEvent(() => {
    if (isInView) showErrorToast(t("quick_access_list_get.failed", "快速访问列表获取错误"));
  });
  useEffect(() => {
    if (failure) failureTell();
  }, [failure]);
  // Tells a list that hasn't arrived from one that is empty: the first shows the end-of-list state
  // with its failure, the second the hint.
  const isKnown = useStoreSelector((state) => state.drive.quickAccess !== undefined);
  const folders = useStoreSelector((state) => state.drive.quickAccessNodes) ?? [];

  const [isOpen, setOpen] = useState(false);
  const hasSomething = folders.length > 0 || failure !== undefined;
  // Depends on the boolean and not on the folders: going from 0 to 2 opens the panel, but going
  // from 2 to 3 leaves it folded if the member has folded it.
  useEffect(() => {
    if (hasSomething) setOpen(true);
  }, [hasSomething]);
  const tap = () => {
    // isOpen is still the state before the tap, so this reloads on unfolding and not on folding.
    if (!isOpen) reload();
    setOpen(!isOpen);
  };
  return (
    <FoldingPanel
      icon={<LmIcon icon={iconDriveQuick} size={scaledFontSize(24)} className={styles.icon} />}
      title={t("quick_access", "快速访问")}
      isOpen={isOpen}
      onTap={tap}
    >
      {folders.map((folder) => (
        <DirectorySimpleItem key={folder.driveNodeId} folder={folder} onGone={reload} />
      ))}
      {!isKnown && <ListEnd failure={failure} />}
      {isKnown && folders.length === 0 && (
        <div className={styles.empty}>
          <EmptyHint
            text={t("widgets.accordion_folder.quick_access_list.empty", "快速访问列表为空")}
          />
        </div>
      )}
    </FoldingPanel>
  );
}

interface DirectorySimpleItemProps {
  readonly folder: dto.DriveNode;
  /** It was deleted, or closed to the member. */
  readonly onGone: () => void;
}

/** Opens the folder once it is certain that the member still may. A long press takes it out of here. */
function DirectorySimpleItem({ folder, onGone }: DirectorySimpleItemProps) {
  const { t } = useTranslation("pages.home.drive");
  const { isBusy, run } = useOneAtATime();
  const press = useLongPress((at) => popupMenuShow(at, [quickAccessEntry(folder, true)]));
  const open = async () => {
    const { driveNodeId } = folder;
    // Remembered before the request, to notice afterwards whether the member has gone elsewhere in
    // the meantime.
    const page = nav.topPage;
    const { ok, value, reason } = await perform(new DriveNodeAccessGetAction({ driveNodeId }));
    const { currentTab } = currentState().uiGlobal;
    // A late answer must neither push a page over another one nor show a toast there.
    if (nav.topPage !== page || currentTab !== UiCurrentTab.DRIVE) return;
    // A failure without a reason says nothing about the folder, so the row stays and a general
    // error shows. A failure with a reason, or an answer with access NONE, counts as gone.
    const isLost = !ok && reason === undefined;
    if (isLost) showOperationError();
    else if (value && value.driveNode.userAccess > dto.DriveAccess.DRIVE_ACCESS_NONE) {
      // Passes on the node just fetched and not the one in the list, so name and path are current.
      openFolder(value.driveNode);
    } else {
      showErrorToast(
        t(
          "widgets.directory_simple_item.target_no_access_or_deleted",
          "目标文件夹无访问权限或已被删除",
        ),
      );
      onGone();
    }
  };
  return (
    <TapRow kind="setting" press={press} onTap={() => run(open)}>
      <DriveFolderIcon folder={folder} size={30} />
      <span className={styles.name}>{driveNodeName(folder)}</span>
      {isBusy ? (
        <LoadingIcon size={scaledFontSize(16)} />
      ) : (
        <LmIcon icon={iconRightArrow} size={scaledFontSize(16)} className={styles.arrow} />
      )}
    </TapRow>
  );
}

function openFolder(folder: dto.DriveNode): void {
  const path = drivePathOf(folder);
  // An empty path means the folder isn't reached through the member's own space. It is then opened
  // as shared, with itself as the one step of the path.
  const isOwn = path.length > 0;
  nav.push("/home/drive/normal", {
    title: translate("pages.home.drive.quick_access", "快速访问"),
    spaceType: isOwn ? DriveSpaceType.PERSONAL_SPACE : DriveSpaceType.SHARE_SPACE,
    path: isOwn ? path : [{ id: folder.driveNodeId, name: driveNodeName(folder) }],
  });
}
