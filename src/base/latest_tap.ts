import { nav } from "./nav";

let latest = 0;

/**
 * For a tap after which something opens once the server has answered. Call it before the wait. What it gives tells
 * whether that is still wanted: only after the latest such tap, and only as long as the member stays on the page.
 */
export function latestTap(): () => boolean {
  const tap = ++latest;
  const page = nav.topPage;
  return () => tap === latest && nav.topPage === page;
}
