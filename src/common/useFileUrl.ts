import { useEffect, useState } from "react";
import { logError } from "~/base/log";
import type * as dto from "~/dto";
import { downloadToTempFile, localFileGet } from "~/transfer";

/**
 * Shows a file of the server in pictures and players: `undefined` while it is on its way, "" when it
 * can't be had.
 */
export function useFileUrl(file: dto.File | undefined): string | undefined {
  const uri = file?.uri ?? "";
  const [fetched, setFetched] = useState({ uri: "", url: "" });
  const here = localFileGet(uri)?.url;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the file of an address never changes
  useEffect(() => {
    if (!file || !uri || here) return;
    let isWanted = true;
    downloadToTempFile(file).then(
      (local) => isWanted && setFetched({ uri, url: local?.url ?? "" }),
      (error) => logError(`picture ${uri} isn't here`, error),
    );
    return () => {
      isWanted = false;
    };
  }, [uri]);

  if (!uri) return "";
  return here ?? (fetched.uri === uri ? fetched.url : undefined);
}
