import { AvatarImage } from "~/common/AvatarImage";
import type { FileImage } from "~/dto";
import { ListCell } from "./ListCell";

interface AvatarCellProps {
  readonly title: string;
  readonly avatar?: FileImage;
  /** A tap on the picture alone. */
  readonly onAvatarTap?: () => void;
  readonly onTap?: () => void;
}

/** A row with a picture at its end. */
export function AvatarCell({ title, avatar, onAvatarTap, onTap }: AvatarCellProps) {
  return (
    <ListCell
      title={title}
      value={<AvatarImage image={avatar} size={54} radius={4} onTap={onAvatarTap} />}
      onTap={onTap}
    />
  );
}
