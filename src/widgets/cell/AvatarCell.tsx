import type { ReactNode } from "react";
import { AvatarImage } from "~/common/AvatarImage";
import type { FileImage } from "~/dto";
import { ListCell } from "./ListCell";

interface AvatarCellProps {
  readonly title: string;
  readonly avatar?: FileImage;
  /** Stands in the place of a picture that there isn't. */
  readonly fallback?: ReactNode;
  /** A tap on the picture alone. */
  readonly onAvatarTap?: () => void;
  readonly onTap?: () => void;
  readonly showArrow?: boolean;
}

/** A row with a picture at its end. */
export function AvatarCell({ title, avatar, fallback, onAvatarTap, ...cell }: AvatarCellProps) {
  // A record that has no picture still has an empty one.
  const picture = avatar?.image.uri ? (
    <AvatarImage image={avatar} size={54} radius={4} label={title} onTap={onAvatarTap} />
  ) : (
    fallback
  );
  return <ListCell title={title} value={picture} valueWhole {...cell} />;
}
