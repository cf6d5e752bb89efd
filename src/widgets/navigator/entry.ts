import { createContext, useContext, useEffect, useState, useSyncExternalStore } from "react";
import { type NavEntry, nav, type PageArgs, type Pages } from "~/base/nav";

export const EntryContext = createContext<NavEntry | undefined>(undefined);

/** The entry in which this view is drawn. Close it by its id: it may no longer be on top. */
export function useEntry(): NavEntry {
  const entry = useContext(EntryContext);
  if (!entry) throw new Error("this view is drawn outside of the navigator");
  return entry;
}

/** What the device's back key does while this page is on top, instead of closing it. */
export function useBackRule(rule: (() => void) | undefined): void {
  const entry = useEntry();
  useEffect(() => {
    if (!rule) return; // another view of the page may have one
    entry.onBack = rule;
    return () => {
      entry.onBack = undefined;
    };
  }, [entry, rule]);
}

/**
 * The controller that the page `owner` shares with the pages above it. Fails when no such page lies
 * open: its sub-pages can't do without it.
 */
export function useController<Owner extends keyof Pages, C extends object>(
  owner: Owner,
  type: new (args: PageArgs<Pages[Owner]>) => C,
): C {
  const entry = useEntry();
  // Found once: when both pages close together, this one is still drawn on its way out.
  const [controller] = useState(() => {
    const page = entry.name === owner ? entry : nav.find(owner);
    if (!page) throw new Error(`"${entry.name}" needs "${owner}" below it`);
    return page.controller(type);
  });
  return controller;
}

/** Whether no other page covers this one. */
export function useIsPageInView(): boolean {
  const entry = useEntry();
  return useSyncExternalStore(nav.listen, () => nav.topPage === entry);
}

/** The same, and no call does either. */
export function useIsOnScreen(): boolean {
  const entry = useEntry();
  return useSyncExternalStore(nav.listen, () => nav.screen === entry);
}

/** Whether nothing lies above this layer, not even a dialog. */
export function useIsOnTop(): boolean {
  const entry = useEntry();
  return useSyncExternalStore(nav.listen, () => nav.top === entry);
}
