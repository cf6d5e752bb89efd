/*
 * Shows the button with a short label, with a count in it, and disabled.
 */
import { row, tell } from "~/gallery/arrange";
import { CompactButton } from "./CompactButton";

export const piece = row(
  <CompactButton label="发送" onTap={() => tell("发送")} />,
  <CompactButton label="确定 (99)" onTap={() => tell("确定")} />,
  <CompactButton label="完成" disabled onTap={() => {}} />,
);
