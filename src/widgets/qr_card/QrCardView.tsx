/*
 * Draws the card into a picture file whenever its texts change, shows that file, and hands it to
 * the parent once it is complete. Until there is something to show, a loading icon stands in.
 */
import { useEffect, useState } from "react";
import { logError } from "~/base/log";
import { translate } from "~/base/text";
import { LoadingIcon } from "~/common/LoadingIcon";
import { pictureBitmap } from "~/common/picture_bitmap";
import { localFileGet, localFileUrl } from "~/transfer";
import styles from "./QrCardView.module.css";
import { type QrCard, qrCardPicture } from "./qr_card_picture";

interface QrCardViewProps {
  /** Absent until its link is there. */
  readonly card: QrCard | undefined;
  /** Gets the picture once all is in it, to be saved and sent. */
  readonly onPicture: (picture: File | undefined) => void;
}

/** Somebody's card with a code. */
export function QrCardView({ card, onPicture }: QrCardViewProps) {
  const [picture, setPicture] = useState<File>();
  // Compared by content, so a new card object with the same texts starts no new drawing.
  const key = card && [card.link, card.name, card.orgName, ...card.captions].join("\n");
  // biome-ignore lint/correctness/useExhaustiveDependencies: `key` says all that matters
  useEffect(() => {
    // Cleared by the cleanup, so a slow drawing of an earlier card can't replace the current one.
    let isWanted = true;
    const show = (drawn: File | undefined, isWhole = true) => {
      if (!isWanted) return;
      setPicture(drawn);
      if (isWhole) onPicture(drawn);
    };
    const draw = async ({ avatar, ...card }: QrCard) => {
      // An avatar not yet held locally gets a first picture with its place kept free; that one is
      // shown but not passed on.
      const isAwaited = avatar && !localFileGet(avatar.image.uri);
      if (isAwaited) show(await qrCardPicture(card, "awaited"), false);
      show(await qrCardPicture(card, avatar && (await pictureBitmap(avatar))));
    };
    // Takes the old picture from the parent too, before the new one is drawn.
    show(undefined);
    if (card) draw(card).catch((error) => logError("no card was drawn", error));
    return () => {
      isWanted = false;
    };
  }, [key]);
  return (
    <div className={styles.card}>
      {picture && card ? (
        <img
          src={localFileUrl(picture)}
          alt={[card.name, ...card.captions].join(translate("common.comma", "，"))}
        />
      ) : (
        <LoadingIcon />
      )}
    </div>
  );
}
