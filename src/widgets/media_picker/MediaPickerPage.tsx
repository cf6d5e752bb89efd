/*
 * Shows the open album of the media picker as a grid with a bottom bar, a loading icon until the
 * library has told what there is, or a hint when there is no album. The album and the selection
 * come from the controller's state, the pictures from its paged loading. Confirming collects the
 * files from the controller and hands them to `answer`, and a preview that ends with a
 * confirmation takes the same path.
 */
import { useCallback, useState, useSyncExternalStore } from "react";
import { nav } from "~/base/nav";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useTranslation } from "~/common/useTranslation";
import type { Asset } from "~/platform";
import { EmptyHint } from "~/widgets/EmptyHint";
import { useBackRule } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { AlbumListPanel } from "./AlbumListPanel";
import { AlbumSelector } from "./AlbumSelector";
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
  const { controller, isLimited, isKnown, album, selected } = useMediaPicker();
  // The loaded pictures are not part of `controller.state`. When more of them arrive, the
  // listeners are told but the state object stays the same, so without this second subscription
  // the grid would not draw them.
  const assets = useSyncExternalStore(controller.listen, () => controller.assets);
  const [isListOpen, setListOpen] = useState(false);
  const listClose = useCallback(() => setListOpen(false), []);
  useBackRule(isListOpen ? listClose : undefined);

  const widen = {
    label: t("change_accessible_limited_assets", "点击设置可访问的资源"),
    onTap: () => void controller.widen(),
  };
  const confirm = useCallback(async () => answer(await controller.picked()), [answer, controller]);
  /** The member may confirm there too. */
  const preview = useCallback(
    async (assets: readonly Asset[], first?: Asset) => {
      // The grid passes the tapped picture, so the preview starts at its place in the list. The
      // bottom bar passes only the selected ones, and the preview starts at the first.
      const initialIndex = first ? assets.indexOf(first) : 0;
      const page = nav.push("/media/picker/preview", { assets, initialIndex });
      // Without a truthy result the picker stays open, and whatever was selected or edited in the
      // preview is kept in the controller.
      if (await page.result) await confirm();
    },
    [confirm],
  );
  const assetPreview = useCallback(
    (asset: Asset) => void preview(controller.assets.items ?? [], asset),
    [preview, controller],
  );
  // Without an album there is no list to unfold, so a tap on the selector lets the member choose
  // what the app may see instead.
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
          <MediaAssetGrid
            key={assets.listNumber}
            assets={assets.items ?? []}
            onPreview={assetPreview}
            onAdd={isLimited ? widen.onTap : undefined}
          />
          <PickerBottomBar onPreview={() => void preview(selected)} onConfirm={confirm} />
          <AlbumListPanel isOpen={isListOpen} onClose={listClose} />
        </div>
      )}
    </PageNavBar>
  );
}
