import { LinkText } from "~/common/LinkText";
import type * as dto from "~/dto";
import { LmCommonUserTagBadges } from "~/widgets/lm_tag_badges/LmCommonUserTagBadges";
import styles from "./MsgSenderLine.module.css";

interface MsgSenderLineProps {
  readonly name: string;
  readonly sender?: dto.UserBase;
}

/** Who wrote a message, by name, and what they say of themselves. */
export function MsgSenderLine({ name, sender }: MsgSenderLineProps) {
  const { introText } = sender?.userIntro ?? {};
  return (
    <p className={styles.line}>
      <span className={styles.name}>{name}</span>
      <LmCommonUserTagBadges userBase={sender} />
      {introText && <LinkText text={introText} maxLines={1} className={styles.intro} />}
    </p>
  );
}
