/*
 * Gives MsgLinkCard an avatar as its picture and passes the rest on as it comes.
 */
import { AvatarImage } from "~/common/AvatarImage";
import { scaledSize } from "~/common/scale";
import type * as dto from "~/dto";
import { MsgLinkCard, type MsgLinkCardProps } from "./MsgLinkCard";

/**
 * `picture` is left out because the component makes it from `whose` and `avatar`.
 */
interface MsgContactCardProps extends Omit<MsgLinkCardProps, "picture"> {
  readonly whose: "user" | "group";
  readonly avatar?: dto.FileImage;
}

/** Someone, or a group, that a message recommends. */
export function MsgContactCard({ whose, avatar, ...card }: MsgContactCardProps) {
  return (
    <MsgLinkCard
      {...card}
      picture={<AvatarImage whose={whose} image={avatar} size={scaledSize(40)} radius={4} />}
    />
  );
}
