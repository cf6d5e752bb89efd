import { useEffect, useEffectEvent, useRef } from "react";
import { type CodeReader, platform } from "~/platform";

/** Between two looks. */
const PAUSE_MS = 200;
/** After so many looks in vain a code is out of view. A few are, when a hand shakes. */
const GONE_AFTER = 8;
/** Time to read what is wrong. */
const AGAIN_AFTER_MS = 3000;

/**
 * Reads the codes that a film shows, for as long as it is given: one at a time, and none again before it has
 * left the view, unless `onSeen` gives false: then another try may help. Gives the function that reads a
 * picture.
 */
export function useCodeReader(
  film: HTMLVideoElement | undefined,
  onSeen: (text: string) => Promise<boolean>,
) {
  const reader = useRef<CodeReader>(undefined);
  const latest = useRef<string>(undefined);
  const looksInVain = useRef(0);

  useEffect(() => {
    reader.current = platform.codeReader();
    return () => reader.current?.end();
  }, []);
  const take = useEffectEvent(async (text: string | undefined) => {
    looksInVain.current = text ? 0 : looksInVain.current + 1;
    if (looksInVain.current === GONE_AFTER) latest.current = undefined;
    if (!text || text === latest.current) return;
    latest.current = text;
    if (await onSeen(text)) return;
    setTimeout(() => {
      if (latest.current === text) latest.current = undefined;
    }, AGAIN_AFTER_MS);
  });
  useEffect(() => {
    if (!film) return;
    let timer: ReturnType<typeof setTimeout>;
    let isWanted = true;
    const look = async () => {
      const text = await readWith(reader.current, film);
      if (!isWanted) return;
      await take(text);
      if (isWanted) timer = setTimeout(look, PAUSE_MS);
    };
    void look();
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [film]);
  return (picture: File) => readWith(reader.current, picture);
}

/** What can't be read shows no code. */
async function readWith(reader: CodeReader | undefined, picture: ImageBitmapSource) {
  return reader?.read(picture).catch(() => undefined);
}
