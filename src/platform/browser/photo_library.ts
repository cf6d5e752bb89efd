/*
 * Keeps a photo library in memory, made of files that were chosen, taken or saved while the page
 * is open. `choose` and `add` put entries in front of the shared list; albums, assets and files
 * are looked up in it by origin, kind and id. Previews are kept apart in an object that is
 * replaced when the library is cleared.
 */
import { newClientId } from "~/base/id";
import { plainName } from "~/base/plain_name";
import { translator } from "~/base/text";
import type { Album, Asset, AssetKind, PhotoLibrary } from "~/platform/photo_library";
import { AssetPreviews } from "./asset_previews";
import { browserFiles } from "./files";

type Origin = "chosen" | "camera" | "saved";

interface Entry {
  readonly asset: Asset;
  /** Never copied, so a big video is there at once. */
  readonly file: File;
  readonly origin: Origin;
}

const t = translator("widgets.lm_media_picker");

/** Newest first. */
let entries: readonly Entry[] = [];
let previews = new AssetPreviews();

/** No page sees the photos of its device. So these are the files that the user has chosen for the app, and its own. */
export const browserPhotoLibrary: PhotoLibrary = {
  access: async () => "limited",

  async choose(kinds) {
    const files = await browserFiles.chooseFiles(kinds.map((kind) => `${kind}/*`));
    // The user may choose one again.
    const known = new Map(entries.map((entry) => [fingerprint(entry.file), entry]));
    // A file known by its fingerprint keeps its entry, and with it the asset's id, origin and
    // preview.
    const chosen = files.map((file) => known.get(fingerprint(file)) ?? entryOf(file, "chosen"));
    const newestFirst = chosen.toSorted((a, b) => b.asset.createdAt - a.asset.createdAt);
    // A set keeps the first place of an entry, so known ones move up: with C, A, B in the list,
    // choosing B gives B, C, A.
    entries = [...new Set([...newestFirst, ...entries])];
    // The caller gets the order of the choice, not the sorted one. Files of other kinds are left
    // out here but stay in the list.
    return chosen.map(({ asset }) => asset).filter(({ kind }) => kinds.includes(kind));
  },

  async albums(kinds) {
    const albums = [
      { id: "", name: t("album_all", "全部"), isAll: true },
      { id: "camera", name: t("album_camera", "相机"), isAll: false },
      { id: "saved", name: t("album_saved", "已保存"), isAll: false },
    ];
    // Counting uses the same filter as `assets`, so `count` matches what can be fetched. Chosen
    // files have no album of their own and show only among all.
    return albums
      .map((album) => ({ ...album, kinds, count: entriesIn({ ...album, kinds }).length }))
      .filter(({ count }) => count > 0);
  },

  assets: async (album, begin, end) =>
    entriesIn(album)
      .slice(begin, end)
      .map(({ asset }) => asset),

  preview: (asset) => previews.get(asset),

  // For an asset that has gone, the listener is never called and the returned function does
  // nothing.
  previewAwait(asset, listener) {
    const file = fileOf(asset);
    return file ? previews.await(asset, file, listener) : () => {};
  },

  file: async (asset) => fileOf(asset),

  async add(file, origin) {
    entries = [entryOf(file, origin), ...entries];
  },

  clear() {
    entries = [];
    previews.end();
    previews = new AssetPreviews();
  },
};

function entriesIn({ id, isAll, kinds }: Pick<Album, "id" | "isAll" | "kinds">) {
  return entries.filter(
    ({ asset, origin }) => (isAll || origin === id) && kinds.includes(asset.kind),
  );
}

function entryOf(file: File, origin: Origin): Entry {
  const asset: Asset = {
    id: newClientId(),
    kind: kindOf(file),
    title: plainName(file.name),
    isGif: file.type === "image/gif",
    createdAt: file.lastModified,
  };
  return { asset, file, origin };
}

const fileOf = ({ id }: Asset) => entries.find(({ asset }) => asset.id === id)?.file;

function kindOf({ type, name }: File): AssetKind {
  // Some browsers know no type for what phones of another maker take.
  if (type === "" && /\.hei[cf]$/i.test(name)) return "image";
  const [kind] = type.split("/");
  return kind === "image" || kind === "video" || kind === "audio" ? kind : "other";
}

const fingerprint = ({ name, size, lastModified }: File) => `${lastModified} ${size} ${name}`;
