import { type CSSProperties, useState } from "react";
import type * as dto from "~/dto";
import styles from "./AvatarImage.module.css";
import { iconImageClose } from "./icons";
import { LmIcon } from "./LmIcon";
import { thumbnailUrl } from "./thumbnail_url";
import { useFileUrl } from "./useFileUrl";

interface AvatarImageProps {
  readonly image?: dto.FileImage;
  /** The address of a picture that is on the device already; it goes before `image`. */
  readonly src?: string;
  /** Of both sides, or of the width when `height` is given: pixels, or a length. */
  readonly size: number | string;
  readonly height?: number | string;
  readonly radius?: number;
  readonly fit?: "contain" | "cover";
  /** Says what a tap on the picture does. */
  readonly label?: string;
  /** Stands for the picture in a copied text. */
  readonly alt?: string;
  readonly onTap?: () => void;
  readonly className?: string;
}

/** A picture: someone's avatar, an emoji, a preview. Until it is here, its blurred thumbnail shows. */
export function AvatarImage(props: AvatarImageProps) {
  const { image, src, size, height = size, radius, fit = "contain" } = props;
  const { label, alt, onTap, className = "" } = props;
  const box = {
    className: `${styles.box} ${className}`,
    style: { "--fit": fit, width: size, height, borderRadius: radius } as CSSProperties,
  };
  const fileUrl = useFileUrl(src ? undefined : image?.image);
  const picture = (
    <Picture
      key={src || image?.image.uri}
      url={src || fileUrl}
      thumbnail={image && thumbnailUrl(image)}
      alt={alt}
    />
  );
  if (!onTap) return <span {...box}>{picture}</span>;
  return (
    <button type="button" {...box} aria-label={label} onClick={onTap}>
      {picture}
    </button>
  );
}

interface PictureProps {
  /** `undefined` while the picture is on its way, "" when it can't be had. */
  readonly url: string | undefined;
  readonly thumbnail?: string;
  readonly alt?: string;
}

function Picture({ url, thumbnail, alt = "" }: PictureProps) {
  const [isShown, setShown] = useState(false);
  const [isBroken, setBroken] = useState(false);
  // A picture that is on the device needs none, or lists would flicker as they scroll.
  const [needsThumbnail, setNeedsThumbnail] = useState(!url && thumbnail !== undefined);

  if (isBroken || (url === "" && !needsThumbnail)) return <Placeholder />;
  return (
    <>
      {url && (
        <img
          className={styles.picture}
          src={url}
          alt={alt}
          onLoad={() => setShown(true)}
          onError={() => setBroken(true)}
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

function Placeholder() {
  return (
    <span className={styles.placeholder}>
      <LmIcon icon={iconImageClose} size="50%" />
    </span>
  );
}
