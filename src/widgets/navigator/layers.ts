import { liesAbovePages, type NavEntry } from "~/base/nav";

/** How a page comes and goes. */
export type Motion = "slide" | "rise" | "fade" | "none";

/** Where a layer belongs: in view, beneath the page that covers it, or gone. */
type Place = "here" | "under" | "away";

/** An entry on the screen, which outlives its time in the stack by the way it takes out. */
export interface Layer {
  readonly entry: NavEntry;
  readonly place: Place;
  /** On its way to its place. A layer that has arrived beneath another is no longer drawn. */
  readonly moving: boolean;
}

/** Sends the layers where the stack wants them; those that have closed leave in their old order. */
export function layersMoved(layers: readonly Layer[], open: readonly NavEntry[]): Layer[] {
  const before = new Map(layers.map((layer) => [layer.entry, layer]));
  const order = withLeaving(
    layers.map((layer) => layer.entry),
    open,
  );
  const topPage = order.findLastIndex((entry) => entry.kind === "page" && open.includes(entry));

  return order.map((entry, index) => {
    const covered = index < topPage;
    // A closed page stays where it is while another slides over it; a closed dialog goes by itself.
    const stays = open.includes(entry) || (covered && entry.kind === "page");
    const place = !stays ? "away" : covered ? "under" : "here";
    const old = before.get(entry);
    return old?.place === place ? old : { entry, place, moving: true };
  });
}

/** All layers have arrived: those that were leaving are gone. */
export function layersSettled(layers: readonly Layer[], open: readonly NavEntry[]): Layer[] {
  return layers
    .filter((layer) => open.includes(layer.entry))
    .map((layer) => (layer.moving ? { ...layer, moving: false } : layer));
}

/** What shows, with the calls that are open by now: these don't wait until the code of a page has arrived. */
export function withOpenCalls(
  shown: readonly NavEntry[],
  open: readonly NavEntry[],
): readonly NavEntry[] {
  const left = shown.filter((entry) => open.includes(entry) || !liesAbovePages(entry));
  const come = open.filter((entry) => liesAbovePages(entry) && !shown.includes(entry));
  return come.length > 0 || left.length < shown.length ? [...left, ...come] : shown;
}

/** The open entries, with each closed one above the entry that it lay on. */
function withLeaving(drawn: readonly NavEntry[], open: readonly NavEntry[]): NavEntry[] {
  const order = [...open];
  drawn.forEach((entry, index) => {
    if (open.includes(entry)) return;
    const below = drawn[index - 1];
    order.splice(below ? order.indexOf(below) + 1 : 0, 0, entry);
  });
  return order;
}
