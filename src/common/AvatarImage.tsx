import { type CSSProperties, useEffect, useEffectEvent, useState } from "react";
import type * as dto from "~/dto";
import styles from "./AvatarImage.module.css";
import { iconImageClose, iconUser, iconUserGroup } from "./icons";
import { LmIcon } from "./LmIcon";
import { thumbnailUrl } from "./thumbnail_url";
import { useFileUrl } from "./useFileUrl";

const signs = { user: iconUser, group: iconUserGroup };

interface AvatarImageProps {
  readonly image?: dto.FileImage;
  /** Whose avatar it is. When there is none, or it can't be had, a sign stands in its place. */
  readonly whose?: keyof typeof signs;
  /** The address of a picture that is on the device already; it goes before `image`. */
  readonly src?: string;
  /**
   * Of both sides, or of the width when `height` is given: pixels, or a length. One of the two may be
   * "auto" and then follows from the picture.
   */
  readonly size: number | string;
  readonly height?: number | string;
  readonly radius?: number;
  readonly fit?: "contain" | "cover";
  /** An emoji or a sticker: blurred it would be a spot of colour in a box. */
  readonly isCutOut?: boolean;
  /** Whose picture it is has still to be loaded, so there is no saying that there is none. */
  readonly isAwaited?: boolean;
  /** Says what a tap on the picture does. */
  readonly label?: string;
  /** Stands for the picture in a copied text. */
  readonly alt?: string;
  readonly onTap?: () => void;
  /** The picture itself is in view, no longer its thumbnail. */
  readonly onShown?: () => void;
  readonly className?: string;
}

/** A picture: someone's avatar, an emoji, a preview. Until it is here, its blurred thumbnail shows. */
export function AvatarImage(props: AvatarImageProps) {
  const { image, whose, src, size, height = size, radius, fit = "contain" } = props;
  const { isCutOut, isAwaited, label, alt, onTap, onShown, className = "" } = props;
  const aspectRatio = image && proportions(image); // counts only for a side that is "auto"
  const box = {
    className: `${size === "auto" ? styles.freeWidth : styles.box} ${className}`,
    style: {
      "--fit": fit,
      width: size,
      height,
      aspectRatio,
      borderRadius: radius,
    } as CSSProperties,
    "data-cut-out": isCutOut || undefined,
    "data-awaited": isAwaited || undefined,
  };
  const file = useFileUrl(src ? undefined : image?.image);
  const picture = (
    <Picture
      key={src || image?.image.uri}
      url={isAwaited ? undefined : src || file.url}
      thumbnail={image && thumbnailUrl(image)}
      whose={whose}
      alt={alt}
      onShown={onShown}
      onBroken={file.onBroken}
    />
  );
  if (!onTap) return <span {...box}>{picture}</span>;
  return (
    <button type="button" {...box} aria-label={label} onClick={onTap}>
      {picture}
    </button>
  );
}

/** Keeps the place of a picture that isn't here yet. A record can't make it too long to scroll past. */
function proportions({ imageWidth, imageHeight }: dto.FileImage): number | undefined {
  if (!imageWidth || !imageHeight) return undefined;
  return Math.max(0.1, Math.min(Number(imageWidth) / Number(imageHeight), 10));
}

interface PictureProps extends Pick<AvatarImageProps, "whose"> {
  /** `undefined` while the picture is on its way, "" when it can't be had. */
  readonly url: string | undefined;
  readonly thumbnail?: string;
  readonly alt?: string;
  readonly onShown?: () => void;
  readonly onBroken: () => void;
}

/** The picture is painted a moment after it has loaded. */
const PAINTED_MS = 50;

function Picture({ url, thumbnail, whose, alt = "", onShown, onBroken }: PictureProps) {
  const [isShown, setShown] = useState(false);
  const [brokenUrl, setBrokenUrl] = useState<string>();
  // A picture that is on the device needs none, or lists would flicker as they scroll.
  const [needsThumbnail, setNeedsThumbnail] = useState(!url && thumbnail !== undefined);

  const tellShown = useEffectEvent(() => onShown?.());
  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(() => tellShown(), PAINTED_MS);
    return () => clearTimeout(timer);
  }, [isShown]);

  const isBroken = url !== undefined && url === brokenUrl;
  if (isBroken || (url === "" && !needsThumbnail)) return <Placeholder whose={whose} />;
  return (
    <>
      {url && (
        <img
          className={styles.picture}
          src={url}
          alt={alt}
          onLoad={needsThumbnail || onShown ? () => setShown(true) : undefined}
          onError={() => {
            setBrokenUrl(url);
            onBroken();
          }}
        />
      )}
      {needsThumbnail && (
        <img
          className={isShown ? styles.fading : styles.thumbnail}
          src={thumbnail}
          alt={url ? "" : alt}
          onTransitionEnd={() => setNeedsThumbnail(false)}
        />
      )}
    </>
  );
}

function Placeholder({ whose }: Pick<AvatarImageProps, "whose">) {
  if (whose) {
    return (
      <span className={styles.sign}>
        <LmIcon icon={signs[whose]} size="60%" />
      </span>
    );
  }
  return (
    <span className={styles.placeholder}>
      <LmIcon icon={iconImageClose} size="50%" />
    </span>
  );
}
