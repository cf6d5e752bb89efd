/*
 * Shows moments from now, one, three and 400 days ago; the last is sure to fall in an earlier
 * year.
 */
import { row } from "~/gallery/arrange";
import { LiveTimeText } from "./LiveTimeText";

export const piece = row(
  <span>
    <LiveTimeText timestamp={Date.now()} />
  </span>,
  <span>
    <LiveTimeText timestamp={Date.now() - 86_400_000} withTime />
  </span>,
  <span>
    <LiveTimeText timestamp={Date.now() - 3 * 86_400_000} />
  </span>,
  <span>
    <LiveTimeText timestamp={Date.now() - 400 * 86_400_000} withTime />
  </span>,
);
