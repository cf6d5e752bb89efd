import { base64Encode } from "@bufbuild/protobuf/wire";
import type * as dto from "~/dto";

const urls = new WeakMap<dto.FileImage, string>();

/** The little picture that comes along with a larger one; nothing when there is none. */
export function thumbnailUrl(image: dto.FileImage): string | undefined {
  if (image.imageThumbBytes.length === 0) return undefined;
  const known = urls.get(image);
  if (known) return known;
  const url = `data:${image.imageThumbMime || "image/jpeg"};base64,${base64Encode(image.imageThumbBytes)}`;
  urls.set(image, url);
  return url;
}
