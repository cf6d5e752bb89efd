/*
 * Shows the badge without a count, which reads 0, below and above its limit, where 5 with at most
 * 3 reads 3+, muted, and as a dot.
 */
import { row } from "~/gallery/arrange";
import { CountBadge } from "./CountBadge";

export const piece = row(
  <CountBadge />,
  <CountBadge count={9} />,
  <CountBadge count={10} />,
  <CountBadge count={100} />,
  <CountBadge count={5} maxShown={3} />,
  <CountBadge count={100} muted />,
  <CountBadge dot />,
);
