import { nav } from "./nav";

/**
 * For taps after which something opens once the server has answered. Call it with each tap. What it gives tells
 * whether that is still wanted: only after the latest tap, and only as long as the member stays on the page.
 */
export function latestTap(): () => () => boolean {
  let latest = 0;
  return () => {
    const tap = ++latest;
    const page = nav.topPage;
    return () => tap === latest && nav.topPage === page;
  };
}
