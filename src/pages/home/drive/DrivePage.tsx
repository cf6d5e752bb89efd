import { nav } from "~/base/nav";
import { iconDelete, iconUser, iconUserGroup } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { useSearchButton } from "~/pages/home/search_button";
import { DriveSpaceType } from "~/store/records/enums";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./DrivePage.module.css";
import { QuickAccess } from "./QuickAccess";
import { driveSpaceName } from "./space_names";

const spaces = [
  { spaceType: DriveSpaceType.PERSONAL_SPACE, icon: iconUser, style: styles.personal },
  { spaceType: DriveSpaceType.SHARE_SPACE, icon: iconUserGroup, style: styles.shared },
  { spaceType: DriveSpaceType.TRASH, icon: iconDelete, style: styles.trash },
];

/** The ways into the cloud drive. */
export function DrivePage() {
  const { t } = useTranslation("pages.home.drive");
  const isForbidden = useStoreSelector((state) => state.profile.disallowDrive);
  const isProfileKnown = useStoreSelector((state) => state.profile.userSetting !== undefined);
  return (
    <PageNavBar title={t("common.drive", "云盘")} backButton={null} actions={[useSearchButton()]}>
      {isForbidden ? (
        <EmptyHint text={t("common.no_permission.drive", "您没有使用云盘的权限")} />
      ) : (
        <>
          <CellGroup>
            {spaces.map(({ spaceType, icon, style }) => (
              <ListCell
                key={spaceType}
                icon={icon}
                title={driveSpaceName(spaceType)}
                onTap={() => nav.push("/home/drive/normal", { spaceType })}
                className={style}
              />
            ))}
          </CellGroup>
          {isProfileKnown && (
            <CellGroup>
              <QuickAccess />
            </CellGroup>
          )}
        </>
      )}
    </PageNavBar>
  );
}
