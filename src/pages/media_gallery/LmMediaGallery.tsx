/*
 * Shows a list of previews as full-screen pages and owns the entries behind them. The pager
 * reports the index, the index picks the current entry, and effects tell that entry when it comes
 * into view and goes out of it. Taps, the bar timer and the action sheet all refer to that same
 * entry. Closing the page disposes of every entry, which frees players and pauses downloads begun
 * here.
 */
import { useCallback, useEffect, useState } from "react";
import { nav } from "~/base/nav";
import { useLongPress } from "~/common/useLongPress";
import type { ImagePreview } from "~/store/media/image_preview";
import { MediaPager } from "~/widgets/media_pager/MediaPager";
import { useEntry, useIsOnTop } from "~/widgets/navigator/entry";
import { DarkPageFrame } from "~/widgets/page_frame/DarkPageFrame";
import { GalleryBar } from "./GalleryBar";
import { mediaGalleryActionSheet } from "./gallery_actions";
import { LmMediaGalleryItem, useIsRecalled } from "./LmMediaGalleryItem";
import { MediaGalleryEntry } from "./MediaGalleryEntry";

interface LmMediaGalleryProps {
  readonly imagePreviewList: readonly ImagePreview[];
  readonly initialIndex: number;
  /** Nothing to forward, and no way to the chat. */
  readonly simpleMode?: boolean;
}

const BARS_MS = 5000;

/** Pictures and videos on the whole screen. */
export function LmMediaGallery(props: LmMediaGalleryProps) {
  const { imagePreviewList, initialIndex, simpleMode = false } = props;
  const { id } = useEntry();
  // Made once per opening, because entries carry players, positions and downloads that must
  // outlive a render. A later change of imagePreviewList isn't taken up.
  const [entries] = useState(() =>
    imagePreviewList.map((preview, index) => new MediaGalleryEntry(preview, index)),
  );
  const [index, setIndex] = useState(initialIndex);
  const [barsVisible, setBarsVisible] = useState(true);
  const entry = entries[index] as MediaGalleryEntry;
  const isRecalled = useIsRecalled(entry);
  const isOnTop = useIsOnTop();

  // This effect has to stand before the one that opens the first video. React runs effects in
  // order, and open() plays a file already on the device only if enter() has set the entry in
  // view.
  useEffect(() => {
    entry.enter();
    return () => entry.leave();
  }, [entry]);
  useEffect(() => {
    const first = entries[initialIndex];
    // Only the video the gallery was opened at starts by itself. One reached by swiping waits for
    // a tap, unless its download is already running.
    if (first?.isVideo) void first.open();
    return () => {
      for (const entry of entries) entry.dispose();
    };
  }, [entries, initialIndex]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each picture shows them anew
  useEffect(() => {
    // The countdown rests while another page lies on top. A swipe after 3 of the 5 seconds starts
    // the full 5 again, since entry is a dependency.
    if (!barsVisible || !isOnTop) return;
    const timer = setTimeout(() => setBarsVisible(false), BARS_MS);
    return () => clearTimeout(timer);
  }, [barsVisible, isOnTop, entry]);

  const close = useCallback(() => nav.close(id), [id]);
  const tap = () => {
    // Hidden bars come back first, whatever is in view. With the bars visible, a tap hides them
    // over a video but closes the gallery over a picture or a recalled message.
    if (!barsVisible) setBarsVisible(true);
    else if (entry.isVideo && !isRecalled) setBarsVisible(false);
    else close();
  };
  const longPress = useLongPress(() => {
    if (!isRecalled) mediaGalleryActionSheet(entry, { simpleMode });
  });
  return (
    <DarkPageFrame
      barsVisible={barsVisible}
      bottom={<GalleryBar key={entry.key} entry={entry} simpleMode={simpleMode} />}
    >
      <div {...longPress}>
        <MediaPager
          pages={entries}
          initialIndex={initialIndex}
          draw={(entry) => <LmMediaGalleryItem entry={entry} />}
          onChange={setIndex}
          onTap={tap}
          onClose={close}
        />
      </div>
    </DarkPageFrame>
  );
}
