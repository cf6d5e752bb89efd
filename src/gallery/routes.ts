/*
 * Maps the gallery's paths to pages: the list comes with this module, the draft loads on demand,
 * and the last throws while drawing, to summon the error page.
 */
import { type PagesOf, page } from "~/widgets/navigator/route";
import { GalleryPage } from "./GalleryPage";

export const galleryRoutes = {
  "/gallery": { load: () => GalleryPage, motion: "none" },
  "/gallery/draft": page(() => import("./DraftPage"), "DraftPage"),
  "/gallery/broken": page(async () => ({ BrokenPage }), "BrokenPage"),
} as const;

function BrokenPage(): never {
  throw new Error("this page can't be drawn");
}

/**
 * Makes these paths known to the type of `nav`.
 */
declare module "~/base/nav" {
  interface Pages extends PagesOf<typeof galleryRoutes> {}
}
