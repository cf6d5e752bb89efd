/*
 * Stores stickers by id, creating those not yet known. They carry no versions, so what is set in
 * the later one wins.
 */
import * as dto from "~/dto";
import type { VamuxContext } from "~/store/records";
import { entriesUpsert, setFieldsTaken } from "./upsert";

export function stickerUpsertMany(
  state: VamuxContext,
  stickers: readonly dto.Sticker[],
): VamuxContext {
  const byId = entriesUpsert(
    state.sticker.byId,
    stickers.map((sticker) => [sticker.stickerId, sticker] as const),
    { createIfMissing: true },
    () => dto.emptyOf(dto.StickerSchema),
    setFieldsTaken,
  );
  return state.with({ sticker: state.sticker.with({ byId }) });
}
