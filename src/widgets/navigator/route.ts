import { type ReactNode, use } from "react";
import type { Motion } from "./layers";

type PageView<Props = never> = (props: Props) => ReactNode;

/** What draws a page, and how it comes and goes. */
export interface Route<View = PageView> {
  /** Fetches the page's code, once. */
  readonly load: () => View | Promise<View>;
  readonly motion: Motion;
}

/** The properties of each page in a table of routes. */
export type PagesOf<Routes> = {
  readonly [Name in keyof Routes]: Routes[Name] extends Route<PageView<infer Props>>
    ? Props
    : never;
};

/** A line of a route table: the page's module, fetched when it is first opened, and its name there. */
export function page<Name extends string, Module extends Readonly<Record<Name, PageView>>>(
  fetchModule: () => Promise<Module>,
  name: Name,
  motion: Motion = "slide",
): Route<Module[Name]> {
  let loaded: Promise<Module[Name]> | undefined;
  const load = () => {
    loaded ??= fetchModule().then(
      (module) => module[name],
      (error) => {
        loaded = undefined; // the next opening tries again
        throw error;
      },
    );
    return loaded;
  };
  return { load, motion };
}

/** What draws a page. Until its code has arrived, whatever stands around this view waits. */
export function useRouteView<View>(route: Route<View>): View {
  const loaded = route.load();
  return loaded instanceof Promise ? use(loaded) : loaded;
}
