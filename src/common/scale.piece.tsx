/*
 * Shows texts of two sizes beside an icon, which grows by a scale of its own.
 */
import { row } from "~/gallery/arrange";
import { iconUser } from "./icons";
import { LmIcon } from "./LmIcon";
import { scaledFontSize, scaledSize } from "./scale";

export const piece = row(
  <span style={{ fontSize: scaledFontSize(17) }}>17 Lumora 朗</span>,
  <span style={{ fontSize: scaledFontSize(12) }}>12 Lumora 朗</span>,
  <LmIcon icon={iconUser} size={scaledSize(24)} />,
);
