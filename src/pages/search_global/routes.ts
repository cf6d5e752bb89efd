/*
 * Ties the three global search paths to pages of one module, which is imported when first needed.
 */
import { page } from "~/widgets/navigator/route";

const searchPages = () => import(".");

export const searchRoutes = {
  "/searchGlobal": page(searchPages, "SearchGlobalPage"),
  "/searchGlobal/directories": page(searchPages, "DirectorySelectPage", "rise"),
  "/searchGlobal/directories/selected": page(searchPages, "DirectorySelectedDetailPage"),
};
