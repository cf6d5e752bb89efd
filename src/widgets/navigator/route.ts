import type { ReactNode } from "react";
import type { Motion } from "./layers";

type PageView<Props> = (props: Props) => ReactNode;

/** What draws a page, and how it comes and goes. */
export interface Route<Props = never> {
  /** Fetches the page's code, once. */
  readonly load: () => PageView<Props> | Promise<PageView<Props>>;
  readonly motion: Motion;
}

/** The properties of each page in a table of routes. */
export type PagesOf<Routes> = {
  readonly [Name in keyof Routes]: Routes[Name] extends Route<infer Props> ? Props : never;
};

/** A line of the route table. The page's code is fetched when the page is first opened. */
export function page<Props>(
  fetchPage: () => Promise<PageView<Props>>,
  motion: Motion = "slide",
): Route<Props> {
  let loaded: Promise<PageView<Props>> | undefined;
  const load = () => {
    loaded ??= fetchPage().catch((error) => {
      loaded = undefined; // the next opening tries again
      throw error;
    });
    return loaded;
  };
  return { load, motion };
}
