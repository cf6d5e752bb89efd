import { useSyncExternalStore } from "react";
import { Listeners } from "~/base/listeners";
import { record } from "~/base/record";
import { PagedLoading } from "~/common/paged_loading";
import { type Album, type Asset, type AssetKind, platform } from "~/platform";
import { type EditedPicture, imageEdit } from "~/widgets/image_editor/image_edit";
import { useController } from "~/widgets/navigator/entry";
import type { MediaPickerOptions, PickedMedia } from "./pick_media";

const PAGE_SIZE = 80;

class MediaPickerState extends record("MediaPickerState", {
  /** The app sees only what the member has chosen for it. */
  isLimited: false,
  /** The library has told what there is. */
  isKnown: false,
  albums: [] as readonly Album[],
  /** The open one. Absent while there is nothing to see. */
  album: undefined as Album | undefined,
  /** In the order in which they were selected. */
  selected: [] as readonly Asset[],
  isOriginal: false,
  /** What the member has made of pictures, by the id of their asset. */
  edited: new Map() as ReadonlyMap<string, EditedPicture>,
}) {}

/** What the pages of the media picker share: the albums, what has come of the open one, and what is selected. */
export class MediaPickerController {
  state = new MediaPickerState();
  readonly maxCount: number;
  private readonly requestType: readonly AssetKind[];
  private readonly listeners = new Listeners();
  readonly listen = this.listeners.add;
  /** What another album still has on its way comes to nothing. */
  private readonly loading = new PagedLoading<Asset>(
    ({ id }) => id,
    () => this.listeners.tell(),
  );

  constructor({ maxCount = 9, requestType = ["image", "video"] }: MediaPickerOptions) {
    this.maxCount = maxCount;
    this.requestType = requestType;
  }

  /** Of the open album, as far as they have come. */
  get assets() {
    return this.loading.state;
  }

  /** One is enough, and another one takes its place. */
  get isSingle(): boolean {
    return this.maxCount === 1;
  }

  get isFull(): boolean {
    return this.state.selected.length >= this.maxCount;
  }

  /** From 1 on, or 0 when it isn't selected. */
  placeOf({ id }: Asset): number {
    return this.state.selected.findIndex((asset) => asset.id === id) + 1;
  }

  /** False when the member lets the app see nothing. */
  async begin(isLimited: boolean): Promise<boolean> {
    this.change({ isLimited });
    await this.albumsLoad();
    return !isLimited || this.state.album !== undefined || this.widen();
  }

  /** The member chooses what else the app may see. It is selected at once, if all of it may be. */
  async widen(): Promise<boolean> {
    const chosen = await platform.photoLibrary.choose(this.requestType);
    if (chosen.length === 0) return false;
    await this.albumsLoad();
    const others = chosen.filter((asset) => !this.placeOf(asset));
    const room = this.isSingle ? 1 : this.maxCount - this.state.selected.length;
    if (others.length <= room) for (const asset of others) this.toggle(asset);
    return true;
  }

  albumOpen(album: Album): void {
    this.change({ album });
    this.loading.begin(async (skip) => {
      const begin = Number(skip);
      const items = await platform.photoLibrary.assets(album, begin, begin + PAGE_SIZE);
      return { ok: true, value: { items, hasMore: begin + items.length < album.count } };
    });
  }

  toggle(asset: Asset): void {
    const { selected } = this.state;
    if (this.placeOf(asset)) {
      this.change({ selected: selected.filter(({ id }) => id !== asset.id) });
    } else if (this.isSingle) {
      this.change({ selected: [asset] });
    } else if (!this.isFull) {
      this.change({ selected: [...selected, asset] });
    }
  }

  originalToggle(): void {
    this.change({ isOriginal: !this.state.isOriginal });
  }

  /** Lets the member change a picture, which is selected then. False when it stays as it is. */
  async edit(asset: Asset): Promise<boolean> {
    const file = this.state.edited.get(asset.id)?.file ?? (await platform.photoLibrary.file(asset));
    const edited = file && (await imageEdit(file));
    if (!edited) return false;
    this.change({ edited: new Map(this.state.edited).set(asset.id, edited) });
    if (!this.placeOf(asset)) this.toggle(asset);
    return true;
  }

  /** The files of what is selected. Those that have gone from the device are missing. */
  async picked(): Promise<PickedMedia> {
    const { selected, isOriginal, edited } = this.state;
    const items = await Promise.all(
      selected.map(async (asset) => {
        const file = edited.get(asset.id)?.file ?? (await platform.photoLibrary.file(asset));
        return file ? [{ file, type: asset.kind }] : [];
      }),
    );
    return { isOriginal, items: items.flat() };
  }

  private async albumsLoad(): Promise<void> {
    const albums = await platform.photoLibrary.albums(this.requestType);
    this.change({ albums, isKnown: true });
    const album = albums.find(({ id }) => id === this.state.album?.id) ?? albums[0];
    if (album) this.albumOpen(album);
  }

  private change(changes: Partial<MediaPickerState>): void {
    this.state = this.state.with(changes);
    this.listeners.tell();
  }
}

export function useMediaPickerController(): MediaPickerController {
  return useController("/media/picker", MediaPickerController);
}

export function useMediaPicker() {
  const controller = useMediaPickerController();
  const state = useSyncExternalStore(controller.listen, () => controller.state);
  return { controller, ...state };
}
