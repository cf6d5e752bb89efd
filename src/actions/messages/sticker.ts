import { action } from "~/store/event_bus";

/** Loads my collection of stickers. */
export class StickerInfoLoadAction extends action() {}
