/*
 * Puts a picture and a name of two lines at most into a MsgCard. The options, caption and tap go
 * straight to that card, which draws the outline and handles the tap.
 */
import type { ReactNode } from "react";
import { TextLines } from "~/common/TextLines";
import { MsgCard } from "./MsgCard";
import styles from "./MsgLinkCard.module.css";
import type { RenderOptions } from "./render_options";

export interface MsgLinkCardProps {
  readonly options: RenderOptions;
  readonly picture: ReactNode;
  readonly name: string;
  readonly caption: string;
  readonly onTap?: () => void;
}

/** Who or what a message leads to. */
export function MsgLinkCard({ picture, name, ...card }: MsgLinkCardProps) {
  return (
    <MsgCard {...card}>
      <div className={styles.subject}>
        {picture}
        <TextLines maxLines={2}>{name}</TextLines>
      </div>
    </MsgCard>
  );
}
