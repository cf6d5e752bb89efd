import { iconDownArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import type { Album } from "~/platform";
import styles from "./AlbumSelector.module.css";
import { useMediaPicker } from "./media_picker_controller";

interface AlbumSelectorProps {
  readonly isListOpen: boolean;
  readonly onTap: () => void;
}

/** The open album in the bar of the picker, or the way to have something in it. */
export function AlbumSelector({ isListOpen, onTap }: AlbumSelectorProps) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const { album, isKnown, isLimited } = useMediaPicker();
  const name = useAlbumName();
  if (!album && !(isKnown && isLimited)) return null;
  return (
    <button
      type="button"
      className={styles.selector}
      aria-expanded={album ? isListOpen : undefined}
      onClick={onTap}
    >
      <span className={styles.name}>
        {album ? name(album) : t("change_accessible_limited_assets", "点击设置可访问的资源")}
      </span>
      {album && <LmIcon icon={iconDownArrow} size={16} className={styles.arrow} />}
    </button>
  );
}

/** What an album is called: all that the app sees needn't be all that there is. */
export function useAlbumName(): (album: Album) => string {
  const { t } = useTranslation("widgets.lm_media_picker");
  const { isLimited } = useMediaPicker();
  return ({ isAll, name }) =>
    isAll && isLimited ? t("accessible_path_name", "可访问的资源") : name;
}
