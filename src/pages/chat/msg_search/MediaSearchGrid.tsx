/*
 * Turns paged search hits into tiles under month headings. gridOf makes two things of the hits:
 * groups of tile ids for TileGrid, and a map from tile id to preview. The grid draws a tile by
 * looking up its id in the map, and a tap hands the map's previews to the gallery. Nearing the end
 * asks the loader for more, and new items rebuild both.
 */
import { useMemo } from "react";
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { dayOf, monthOf, startOfDay } from "~/base/calendar";
import { grouped } from "~/base/grouped";
import { durationMinSecFormat, monthText } from "~/base/time_format";
import { AvatarImage } from "~/common/AvatarImage";
import { iconMsgVideoCamera } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import type { PagedLoader } from "~/common/paged_loading";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { type ImagePreview, msgGalleryPreviews } from "~/store/media/image_preview";
import { UiMsg } from "~/store/records";
import { emit } from "~/store/store";
import { AwaitedView } from "~/widgets/AwaitedView";
import { EmptyHint } from "~/widgets/EmptyHint";
import { MediaBadge } from "~/widgets/MediaBadge";
import { ListEnd } from "~/widgets/PagedList";
import { TileGrid } from "~/widgets/TileGrid";
import styles from "./MediaSearchGrid.module.css";

interface MediaSearchGridProps {
  readonly list: PagedLoader<dto.MsgSearchResp_Result>;
}

/** The pictures and videos of a chat by month. The gallery goes through all that have come. */
export function MediaSearchGrid({ list }: MediaSearchGridProps) {
  const { t, languageTag } = useTranslation("pages.chat.widgets.msg_search_content");
  const { items, hasMore, failure, loadMore } = list;
  // biome-ignore lint/correctness/useExhaustiveDependencies: months have their names in each language
  const { groups, previews } = useMemo(() => gridOf(items ?? []), [items, languageTag]);

  // A failure takes the whole view just while there is no picture to show. Later ones go to the
  // end of the grid, so what has come stays in sight.
  if (failure && previews.size === 0) return <AwaitedView failure={failure} />;
  if (!items) return <ListEnd />;
  // Hits may yield no previews at all, so the hint waits until there is nothing more to load
  // either.
  if (previews.size === 0 && !hasMore) return <EmptyHint text={t("no_image", "暂无内容")} />;
  const open = (tile: string) => {
    // A Map keeps the order of insertion, so a key's place is also its preview's place in the list
    // passed on. With the keys "a 0", "a 1" and "b 0", a tap on "b 0" opens the gallery at 2.
    const initialIndex = [...previews.keys()].indexOf(tile);
    emit(new MediaGalleryOpenAction({ imagePreviewList: [...previews.values()], initialIndex }));
  };
  return (
    <TileGrid
      groups={groups}
      columns={4}
      gap={2}
      end={(hasMore || failure) && <ListEnd failure={failure} />}
      onEndNear={loadMore}
    >
      {(tile) => {
        const preview = previews.get(tile);
        return preview && <MediaGridTile preview={preview} onTap={() => open(tile)} />;
      }}
    </TileGrid>
  );
}

/** Texts may have several pictures between their words. */
function gridOf(items: readonly dto.MsgSearchResp_Result[]) {
  // A message gives as many tiles as it has previews, and none if it has none.
  const tiles = items.flatMap(({ msg }) => {
    const month = monthOf(dayOf(new Date(Number(msg.msgBase.msgCreatedAt))));
    return msgGalleryPreviews(UiMsg.fromMsg(msg)).map((preview, index) => {
      // The index keeps several pictures of one message apart: message 7 with two of them gives "7
      // 0" and "7 1".
      return { id: `${msg.msgId} ${index}`, month, preview };
    });
  });
  const byMonth = grouped(tiles.map(({ id, month }) => [month, id] as const));
  const groups = Array.from(byMonth, ([month, ids]) => {
    // Makes the first day of the month by adding two digits: 202403 * 100 + 1 is 20240301.
    return { title: monthText(startOfDay(month * 100 + 1)), tiles: ids };
  });
  return { groups, previews: new Map(tiles.map(({ id, preview }) => [id, preview])) };
}

interface MediaGridTileProps {
  readonly preview: ImagePreview;
  readonly onTap: () => void;
}

/**
 * A video shows its preview picture if it has one, else the image, with its length in a badge.
 */
function MediaGridTile({ preview: { image, video }, onTap }: MediaGridTileProps) {
  const { t } = useTranslation("common.msg_inline");
  return (
    <button
      type="button"
      className={styles.tile}
      aria-label={
        video ? t("common.msg_inline.video", "[视频]") : t("common.msg_inline.image", "[图片]")
      }
      onClick={onTap}
    >
      <span className={styles.picture}>
        <AvatarImage image={video?.videoPreview ?? image} size="100%" fit="cover" />
      </span>
      {video && (
        <MediaBadge>
          <LmIcon icon={iconMsgVideoCamera} size={16} />
          {durationMinSecFormat(video.videoDuration)}
        </MediaBadge>
      )}
    </button>
  );
}
