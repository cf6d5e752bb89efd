import type { ReactNode } from "react";
import { LinkText } from "~/common/LinkText";
import type * as dto from "~/dto";
import { LmCommonUserTagBadges } from "~/widgets/lm_tag_badges/LmCommonUserTagBadges";
import styles from "./MsgSenderLine.module.css";

interface MsgSenderLineProps {
  readonly name: string;
  readonly sender?: dto.UserBase;
  /** Else what there is to know about anybody. */
  readonly badges?: ReactNode;
}

/** Who wrote a message, by name, and what they say of themselves. */
export function MsgSenderLine(props: MsgSenderLineProps) {
  const { name, sender, badges = <LmCommonUserTagBadges userBase={sender} /> } = props;
  const { introText } = sender?.userIntro ?? {};
  return (
    <p className={styles.line}>
      <span className={styles.name}>{name}</span>
      {badges}
      {introText && <LinkText text={introText} maxLines={1} className={styles.intro} />}
    </p>
  );
}
