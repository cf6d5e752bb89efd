import { type CSSProperties, useState } from "react";
import type * as dto from "../dto";
import styles from "./AvatarImage.module.css";
import { iconImageClose } from "./icons";
import { LmIcon } from "./LmIcon";
import { thumbnailUrl } from "./thumbnail_url";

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
  const thumbnail = image && thumbnailUrl(image);
  const picture =
    src || thumbnail ? (
      <Picture key={src} src={src} thumbnail={thumbnail} alt={alt} />
    ) : (
      <Placeholder />
    );
  if (!onTap) return <span {...box}>{picture}</span>;
  return (
    <button type="button" {...box} aria-label={label} onClick={onTap}>
      {picture}
    </button>
  );
}

interface PictureProps {
  readonly src?: string;
  readonly thumbnail?: string;
  readonly alt?: string;
}

function Picture({ src, thumbnail, alt = "" }: PictureProps) {
  const [state, setState] = useState<"loading" | "shown" | "failed">("loading");
  if (state === "failed") return <Placeholder />;
  return (
    <>
      {src && (
        <img
          className={styles.picture}
          src={src}
          alt={alt}
          onLoad={() => setState("shown")}
          onError={() => setState("failed")}
        />
      )}
      {thumbnail && (
        <img className={styles.thumbnail} src={thumbnail} alt={src ? "" : alt} data-state={state} />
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
