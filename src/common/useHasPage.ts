import { createContext, useContext } from "react";
import type { Pages } from "~/base/nav";

/** The route table of the navigator in which a view is drawn. */
export const RoutesContext = createContext<object>({});

/** Whether a page exists already. What leads to one that is still to be built stays away. */
export function useHasPage(name: keyof Pages): boolean {
  return name in useContext(RoutesContext);
}
