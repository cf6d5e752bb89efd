import { AvatarImage } from "~/common/AvatarImage";
import { scaledSize } from "~/common/scale";
import { TextLines } from "~/common/TextLines";
import type * as dto from "~/dto";
import { MsgCard } from "./MsgCard";
import styles from "./MsgContactCard.module.css";
import type { RenderOptions } from "./render_options";

interface MsgContactCardProps {
  readonly options: RenderOptions;
  readonly whose: "user" | "group";
  readonly avatar?: dto.FileImage;
  readonly name: string;
  readonly caption: string;
  readonly onTap?: () => void;
}

/** Someone, or a group, that a message recommends. */
export function MsgContactCard({ whose, avatar, name, ...card }: MsgContactCardProps) {
  return (
    <MsgCard {...card}>
      <div className={styles.contact}>
        <AvatarImage whose={whose} image={avatar} size={scaledSize(40)} radius={4} />
        <TextLines maxLines={2}>{name}</TextLines>
      </div>
    </MsgCard>
  );
}
