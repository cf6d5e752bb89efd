/*
 * Reads the member's settings from the store and sends changes to them as an action. While the
 * store has none, readers get a newly built Settings, so they needn't handle a missing one.
 */
import { SettingsUpdateAction } from "~/actions/me/settings";
import { useStoreSelector } from "~/common/useStoreSelector";
import { getSettings } from "~/store/me/settings";
import { Settings, type SettingsChanges } from "~/store/records";
import { emit } from "~/store/store";

/** The member's settings, for pages that show the choice itself. */
export function useSettings(): Settings {
  return useStoreSelector(getSettings) ?? new Settings();
}

export function changeSettings(changes: SettingsChanges): void {
  emit(new SettingsUpdateAction({ changes }));
}
