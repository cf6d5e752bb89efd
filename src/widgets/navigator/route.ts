import type { ComponentType } from "react";
import type { NavArgs } from "~/base/nav";
import type { Motion } from "./layers";

/** The page behind a name: what draws it, the arguments it takes, and how it comes and goes. */
export interface Route {
  /** Fetches the page's code, once. */
  readonly load: () => ComponentType | Promise<ComponentType>;
  readonly args: Readonly<Record<string, ArgKind>>;
  readonly motion: Motion;
}

/** As `typeof` names them. An argument that ends in "?" may be left out. */
type Kind = "string" | "number" | "boolean" | "function" | "object";
type ArgKind = Kind | `${Kind}?`;

type KindOf<T> = [T] extends [string]
  ? "string"
  : [T] extends [number]
    ? "number"
    : [T] extends [boolean]
      ? "boolean"
      : [T] extends [(...args: never[]) => unknown]
        ? "function"
        : "object";

type ArgKinds<P> = {
  [K in keyof P]-?: undefined extends P[K] ? `${KindOf<NonNullable<P[K]>>}?` : KindOf<P[K]>;
};

type PropsOf<C> = C extends ComponentType<infer P> ? P : never;

/**
 * A line of the route table: the page's module and its name in there. The code is fetched when the
 * page is first opened. Arguments arrive from anywhere in the app, so their kinds are written down
 * and checked when it opens.
 */
export function page<M, N extends keyof M>(
  loadModule: () => Promise<M>,
  name: N,
  args: ArgKinds<PropsOf<M[N]>>,
  motion: Motion = "slide",
): Route {
  let loaded: Promise<ComponentType> | undefined;
  const fetchPage = async () => (await loadModule())[name] as ComponentType;
  const load = () => {
    loaded ??= fetchPage().catch((error) => {
      loaded = undefined; // the next opening tries again
      throw error;
    });
    return loaded;
  };
  return { load, args, motion };
}

/** Fails when an argument is missing or of another kind; the error page then takes the page's place. */
export function checkArgs(name: string, route: Route, args: NavArgs): void {
  for (const [key, kind] of Object.entries(route.args)) {
    const value = args[key];
    const optional = kind.endsWith("?");
    if (optional && value === undefined) continue;
    if (value === null || typeof value !== (optional ? kind.slice(0, -1) : kind))
      throw new TypeError(`"${name}" was opened without a valid "${key}"`);
  }
}
