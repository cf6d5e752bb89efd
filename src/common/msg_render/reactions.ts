import { createContext, type ReactNode } from "react";

/**
 * The reactions to the message that is drawn, for whatever draws its outline: they belong inside it, and
 * look as written by me where the outline has `data-mine`. Nothing when there are none.
 */
export const ReactionsContext = createContext<ReactNode>(undefined);
