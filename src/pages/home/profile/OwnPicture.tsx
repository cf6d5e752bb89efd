import { AvatarImage } from "~/common/AvatarImage";
import { iconUser } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import styles from "./OwnPicture.module.css";
import { useOwnFacts } from "./useOwnFacts";

interface OwnPictureProps {
  /** A length. */
  readonly size: string;
  /** Says what a tap does. */
  readonly label?: string;
  readonly onTap?: () => void;
}

/** My picture, or a sign in its place as long as I have none. */
export function OwnPicture({ size, ...tap }: OwnPictureProps) {
  const { userBase, avatarUrl } = useOwnFacts();
  const image = userBase?.userAvatar;
  if (image?.image.uri || avatarUrl) {
    return <AvatarImage image={image} src={avatarUrl} size={size} radius={4} {...tap} />;
  }
  return (
    <span className={styles.none} style={{ width: size, height: size }}>
      <LmIcon icon={iconUser} size="60%" />
    </span>
  );
}
