/*
 * Pages through a given list of pictures and clips on a dark screen, where the member can select,
 * edit and confirm. Selection and edits go straight to the controller shared with the picker page,
 * so `answer` reports nothing but the confirmation. The pager reports the current index, which
 * decides what the select mark and the edit button act on and which neighbours get their previews
 * prepared.
 */
import { useEffect, useState } from "react";
import { nav } from "~/base/nav";
import { frameRect } from "~/common/frame";
import { useTranslation } from "~/common/useTranslation";
import { type Asset, platform } from "~/platform";
import { type MediaPage, MediaPager } from "~/widgets/media_pager/MediaPager";
import { useEntry } from "~/widgets/navigator/entry";
import { DarkButton, DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import { AssetPage } from "./AssetPage";
import styles from "./MediaPreviewPage.module.css";
import { type MediaPickerController, useMediaPicker } from "./media_picker_controller";
import { OriginalToggle, PickerConfirmButton } from "./PickerBottomBar";
import { SelectIndicator } from "./SelectIndicator";

interface MediaPreviewPageProps {
  readonly assets: readonly Asset[];
  readonly initialIndex: number;
  /** The member has made the choice. */
  readonly answer: (isConfirmed: true) => void;
}

/** So many on either side have their small copies ready when one gets there. */
const READY_AHEAD = 5;

/** What there is to select, on the whole screen one by one. */
export function MediaPreviewPage({ assets, initialIndex, answer }: MediaPreviewPageProps) {
  const { id } = useEntry();
  const { t } = useTranslation("common");
  const { controller, selected, edited } = useMediaPicker();
  // The initializer runs once, so the pager gets the same page objects at every render. An edit
  // needs no new ones, since a page looks up its size in the controller whenever it is asked.
  const [pages] = useState(() => assets.map((asset) => new PreviewPage(asset, controller)));
  const [index, setIndex] = useState(initialIndex);
  const [barsVisible, setBarsVisible] = useState(true);
  const [editCount, setEditCount] = useState(0);
  // `asset.id` is read right below, so the list must have an entry at `index`. The bottom bar
  // keeps to this by disabling its preview button while nothing is selected.
  const asset = assets[index] as Asset;
  const isSelected = selected.some((each) => each.id === asset.id);
  useEffect(() => {
    // The end of a slice is exclusive, hence the + 1. At index 10 of a long list this takes 5 to
    // 15, and at index 2 it takes 0 to 7, because a negative start would count from the end of the
    // list.
    const near = assets.slice(Math.max(0, index - READY_AHEAD), index + READY_AHEAD + 1);
    const ends = near.map((each) => platform.photoLibrary.previewAwait(each, () => {}));
    // Each call returns a function that ends the wait. The cleanup calls them all when the index
    // changes or the page goes, so waits do not pile up while paging.
    return () => {
      for (const end of ends) end();
    };
  }, [assets, index]);

  const edit = async () => {
    // The count is the pager's key, so a finished edit mounts the pager anew, and
    // `initialIndex={index}` brings it back to the same picture. An edit that was left changes
    // nothing.
    if (await controller.edit(asset)) setEditCount(editCount + 1);
  };
  return (
    <DarkPageFrame
      barsVisible={barsVisible}
      actionViews={<SelectIndicator asset={asset} isBarred={controller.isFull && !isSelected} />}
      bottom={
        <div className={styles.bar}>
          <DarkButton
            label={t("common.edit", "编辑")}
            disabled={asset.kind !== "image"}
            onTap={edit}
          />
          <OriginalToggle />
          <PickerConfirmButton isCounting onTap={() => answer(true)} />
        </div>
      }
    >
      <MediaPager
        key={editCount} // another picture may have other proportions
        pages={pages}
        initialIndex={index}
        draw={({ asset }, isCurrent) => (
          <AssetPage
            asset={asset}
            edited={edited.get(asset.id)?.file}
            isCurrent={isCurrent}
            onPlay={() => setBarsVisible(false)}
          />
        )}
        onChange={setIndex}
        onTap={() => setBarsVisible(!barsVisible)}
        onClose={() => nav.close(id)}
      />
    </DarkPageFrame>
  );
}

class PreviewPage implements MediaPage {
  constructor(
    readonly asset: Asset,
    private readonly controller: MediaPickerController,
  ) {}

  get key() {
    return this.asset.id;
  }

  get width() {
    return this.sideOf("width");
  }

  get height() {
    return this.sideOf("height");
  }

  /**
   * By the proportions of the small copy, or else of the screen. It counts as large, since the pager shows
   * nothing larger than it is.
   */
  private sideOf(side: "width" | "height"): number {
    // An edited picture has its own exact size, which must win, since cropping may have changed
    // the proportions of the small copy.
    const edited = this.controller.state.edited.get(this.asset.id);
    if (edited) return edited[side];
    // Both sides are enlarged alike, so the proportions hold: a small copy of 150 by 200 counts as
    // 1500 by 2000.
    return 10 * (platform.photoLibrary.preview(this.asset)?.[side] ?? frameRect()[side]);
  }
}
