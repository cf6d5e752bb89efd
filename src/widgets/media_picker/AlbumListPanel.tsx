/*
 * Lists the albums in a panel that stays mounted while closed: isOpen just sets data-open and
 * lifts inert, so the rows ask for their pictures even before it opens. The albums, the open one
 * and the limited flag come from useMediaPicker. A tap on a row hands the album to the controller
 * and then calls onClose, as the parent holds whether the panel is open.
 */
import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useAwaited } from "~/common/useAwaited";
import { useTranslation } from "~/common/useTranslation";
import { type Album, platform } from "~/platform";
import { TapRow } from "~/widgets/TapRow";
import styles from "./AlbumListPanel.module.css";
import { useAlbumName } from "./AlbumSelector";
import { AssetPicture } from "./AssetThumbnail";
import { useMediaPicker } from "./media_picker_controller";

interface AlbumListPanelProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

/** The albums to choose from. It comes down from the bar, over the open one. */
export function AlbumListPanel({ isOpen, onClose }: AlbumListPanelProps) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const { controller, albums, album: openAlbum, isLimited } = useMediaPicker();
  return (
    <div className={styles.place} data-open={isOpen || undefined} inert={!isOpen}>
      {/* biome-ignore lint/a11y: the back key does the same */}
      <div className={styles.backdrop} onClick={onClose} />
      <div className={styles.panel}>
        {isLimited && (
          <p className={styles.tip}>
            {t("viewing_limited_assets_tip", "应用只能访问部分资源和相册")}{" "}
            <button
              type="button"
              className={styles.link}
              onClick={() => {
                // The panel goes first and doesn't wait for the outcome of widen.
                onClose();
                void controller.widen();
              }}
            >
              {t("change_accessible_limited_assets", "点击设置可访问的资源")}
            </button>
          </p>
        )}
        {albums.map((album) => (
          <AlbumListItem
            key={album.id}
            album={album}
            isCurrent={album.id === openAlbum?.id}
            onTap={() => {
              controller.albumOpen(album);
              onClose();
            }}
          />
        ))}
      </div>
    </div>
  );
}

interface AlbumListItemProps {
  readonly album: Album;
  readonly isCurrent: boolean;
  readonly onTap: () => void;
}

function AlbumListItem({ album, isCurrent, onTap }: AlbumListItemProps) {
  const { t } = useTranslation("widgets.lm_media_picker");
  // This is a function and not yet a name: the wording depends on isLimited as well as on the
  // album.
  const name = useAlbumName();
  // Takes just the first asset of the album for the row's picture. Until the answer is there the
  // fallback to an empty list leaves newest undefined, so the picture's place stays bare; an album
  // without assets ends the same way. Another album object asks again.
  const [newest] = useAwaited(() => platform.photoLibrary.assets(album, 0, 1), [album]) ?? [];
  return (
    <TapRow onTap={onTap}>
      <span className={styles.picture}>{newest && <AssetPicture asset={newest} />}</span>
      <span className={styles.text}>
        <span className={styles.name}>{name(album)}</span>
        <span className={styles.count}>
          {t("path_asset_count", "{{count}} 张", { count: album.count })}
        </span>
      </span>
      {isCurrent && <LmIcon icon={iconCheck} size={26} className={styles.check} />}
    </TapRow>
  );
}
