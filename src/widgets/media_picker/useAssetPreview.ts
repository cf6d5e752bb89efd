import { useCallback, useSyncExternalStore } from "react";
import { type Asset, type AssetPreview, platform } from "~/platform";

const { photoLibrary } = platform;

/** What stands for a picture or clip of this device. Absent while it is being made. */
export function useAssetPreview(asset: Asset): AssetPreview | undefined {
  return useSyncExternalStore(
    useCallback((listener) => photoLibrary.previewAwait(asset, listener), [asset]),
    () => photoLibrary.preview(asset),
  );
}
