import type { ReactNode } from "react";
import type * as dto from "~/dto";
import { AvatarImage } from "./AvatarImage";
import styles from "./BoundedPicture.module.css";

interface BoundedPictureProps {
  readonly image: dto.FileImage;
  /** The address of a copy on this device; it goes before `image`. */
  readonly src?: string;
  /** Of each side, in pixels. A picture in between has its own size. */
  readonly longest: number;
  readonly shortest: number;
  readonly radius?: number;
  /** How it fills a place of other proportions, as that of a long strip is. */
  readonly fit?: "contain" | "cover";
  /** What it is, and what a tap on it opens. */
  readonly name: string;
  readonly onTap?: () => void;
  /** Lies over the picture, and lets taps through. */
  readonly children?: ReactNode;
}

/** A picture in its own proportions. It has its place before it is here. */
export function BoundedPicture(props: BoundedPictureProps) {
  const { image, src, longest, shortest, radius, fit, name, onTap, children } = props;
  const width = Number(image.imageWidth) || longest;
  const height = Number(image.imageHeight) || longest;
  const scale = Math.min(1, longest / width, longest / height);
  // Whatever the sender says of it: a line of one pixel gets a place that one can see and tap.
  const shownWidth = Math.max(shortest, width * scale);
  const shownHeight = Math.max(shortest, height * scale);
  return (
    <span
      className={styles.picture}
      style={{ width: shownWidth, aspectRatio: shownWidth / shownHeight }}
    >
      <AvatarImage
        image={image}
        src={src}
        size="100%"
        radius={radius}
        fit={fit}
        alt={name}
        label={name}
        onTap={onTap}
      />
      {children && <span className={styles.over}>{children}</span>}
    </span>
  );
}
