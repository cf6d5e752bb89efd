import { useEffect, useState } from "react";
import { logError } from "~/base/log";
import type * as dto from "~/dto";
import { downloadToTempFile, localFileGet } from "~/transfer";
import { whenLanded } from "./thrown_lists";

interface FileUrl {
  /** `undefined` while the file is on its way, "" when it can't be had. */
  readonly url: string | undefined;
  /** For whatever can't show it: a copy that the device has lost is fetched anew, once. */
  readonly onBroken: () => void;
}

/** Shows a file of the server in pictures and players. */
export function useFileUrl(file: dto.File | undefined): FileUrl {
  const uri = file?.uri ?? "";
  const [fetched, setFetched] = useState({ uri: "", url: "" });
  const [brokenUri, setBrokenUri] = useState<string>();
  const here = localFileGet(uri)?.url;
  const isBroken = brokenUri === uri;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the file of an address never changes
  useEffect(() => {
    if (!file || !uri || (here && !isBroken)) return;
    let isWanted = true;
    const fetchIt = async () => {
      await whenLanded();
      if (!isWanted) return;
      const local = await downloadToTempFile(file);
      if (isWanted) setFetched({ uri, url: local?.url ?? "" });
    };
    fetchIt().catch((error) => logError(`picture ${uri} isn't here`, error));
    return () => {
      isWanted = false;
    };
  }, [uri, isBroken]);

  const url = uri && (here ?? (fetched.uri === uri ? fetched.url : undefined));
  return { url, onBroken: () => setBrokenUri(uri) };
}
