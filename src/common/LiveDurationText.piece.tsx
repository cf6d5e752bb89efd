/*
 * Shows a duration that still counts, and two ended ones: 65.499 seconds and 1 h 2 min 5 s.
 */
import { row } from "~/gallery/arrange";
import { LiveDurationText } from "./LiveDurationText";

export const piece = row(
  <span>
    <LiveDurationText beginMs={Date.now()} />
  </span>,
  <span>
    <LiveDurationText beginMs={0} endMs={65_499} />
  </span>,
  <span>
    <LiveDurationText beginMs={0} endMs={3_725_000} />
  </span>,
);
