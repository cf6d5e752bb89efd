import { useCallback, useState, useSyncExternalStore } from "react";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useTranslation } from "~/common/useTranslation";
import { EmptyHint } from "~/widgets/EmptyHint";
import { useBackRule } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { AlbumListPanel } from "./AlbumListPanel";
import { AlbumSelector } from "./AlbumSelector";
import { LimitedAccessBanner } from "./LimitedAccessBanner";
import { MediaAssetGrid } from "./MediaAssetGrid";
import styles from "./MediaPickerPage.module.css";
import { useMediaPicker } from "./media_picker_controller";
import { PickerBottomBar } from "./PickerBottomBar";
import type { MediaPickerOptions, PickedMedia } from "./pick_media";

interface MediaPickerPageProps extends MediaPickerOptions {
  readonly answer: (picked: PickedMedia) => void;
}

/** The pictures and clips of this device. `pickMedia` opens it. */
export function MediaPickerPage({ answer }: MediaPickerPageProps) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const { controller, isLimited, isKnown, album } = useMediaPicker();
  const assets = useSyncExternalStore(controller.listen, () => controller.assets);
  const [isListOpen, setListOpen] = useState(false);
  const listClose = useCallback(() => setListOpen(false), []);
  useBackRule(isListOpen ? listClose : undefined);

  const widen = {
    label: t("change_accessible_limited_assets", "点击设置可访问的资源"),
    onTap: () => void controller.widen(),
  };
  const selectorTap = album ? () => setListOpen(!isListOpen) : widen.onTap;
  return (
    <PageNavBar
      background="var(--lm-color-bg-1)"
      actionViews={<AlbumSelector isListOpen={isListOpen} onTap={selectorTap} />}
    >
      {!album && isKnown && (
        <EmptyHint text={t("list_is_empty", "列表为空")} button={isLimited ? widen : undefined} />
      )}
      {!album && !isKnown && (
        <div className={styles.loading}>
          <LoadingIcon />
        </div>
      )}
      {album && (
        <div className={styles.album}>
          <MediaAssetGrid key={assets.listNumber} assets={assets.items ?? []} />
          {isLimited && <LimitedAccessBanner />}
          <PickerBottomBar onConfirm={async () => answer(await controller.picked())} />
          <AlbumListPanel isOpen={isListOpen} onClose={listClose} />
        </div>
      )}
    </PageNavBar>
  );
}
