import { AvatarImage } from "~/common/AvatarImage";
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
  const hasPicture = image?.image.uri || avatarUrl;
  return (
    <AvatarImage
      whose="user"
      image={image}
      src={avatarUrl}
      size={size}
      radius={4}
      {...(hasPicture ? tap : undefined)}
    />
  );
}
