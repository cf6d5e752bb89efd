/**
 * How the app looks on this device: its colours, light or dark, and the size of its texts. The choices
 * are attributes of the root element that the styles answer to, so no view is drawn again.
 */
import { Listeners } from "~/base/listeners";
import "./base.css";
import "./theme.css";
import "./type.css";
import { useSyncExternalStore } from "react";
import { deviceStorage } from "~/api/secure_storage";
import { record } from "~/base/record";
import { platform } from "~/platform";

export const themeModes = ["system", "light", "dark"] as const;
export const colorThemes = ["red-lumora", "blue-lumora", "green-lumora", "gray-lumora"] as const;
export const fontSizeScales = ["S", "M", "L", "XL", "XXL", "XXXL", "XXXXL"] as const;

export type ThemeMode = (typeof themeModes)[number];
export type ColorTheme = (typeof colorThemes)[number];
export type FontSizeScale = (typeof fontSizeScales)[number];

export class Appearance extends record("Appearance", {
  themeMode: "system" as ThemeMode,
  theme: "red-lumora" as ColorTheme,
  fontSizeScale: "M" as FontSizeScale,
}) {}

let appearance = new Appearance();
const listeners = new Listeners();

/** For pages that show the choice itself, and the few that lay out differently in large type. */
export function useAppearance(): Appearance {
  return useSyncExternalStore(listeners.add, () => appearance);
}

/** From here on fewer things fit beside each other. */
export function useIsLargeType(): boolean {
  const { fontSizeScale } = useAppearance();
  return fontSizeScales.indexOf(fontSizeScale) >= fontSizeScales.indexOf("XL");
}

export function setDarkMode(themeMode: ThemeMode): void {
  change({ themeMode });
  // Not encrypted, so that it is known before the first picture.
  platform.preferences.write("lm.dark", JSON.stringify({ darkMode: themeMode }));
}

export async function setColorTheme(theme: ColorTheme): Promise<void> {
  change({ theme });
  await deviceStorage.write("lm.theme", { theme });
}

export async function setFontSizeScale(fontSizeScale: FontSizeScale): Promise<void> {
  change({ fontSizeScale });
  await deviceStorage.write("lm.font_size_scale", { fontSizeScale });
}

/** Takes up what was chosen before. What can't be read leaves everything as it is. */
export async function restoreAppearance(): Promise<void> {
  const dark = parsed(platform.preferences.read("lm.dark"));
  change({ themeMode: chosen(dark, "darkMode", themeModes) ?? appearance.themeMode });

  const [theme, size] = await Promise.all([
    deviceStorage.read("lm.theme"),
    deviceStorage.read("lm.font_size_scale"),
  ]);
  change({
    theme: chosen(theme, "theme", colorThemes) ?? appearance.theme,
    fontSizeScale: chosen(size, "fontSizeScale", fontSizeScales) ?? appearance.fontSizeScale,
  });
}

function change(changes: Partial<Appearance>): void {
  const next = appearance.with(changes);
  if (next === appearance) return;
  appearance = next;
  const { dataset } = document.documentElement;
  dataset.theme = next.theme;
  dataset.fontSize = next.fontSizeScale;
  if (next.themeMode === "system") delete dataset.brightness;
  else dataset.brightness = next.themeMode;
  browserColor(next.themeMode);
  listeners.tell();
}

/** The browser's own bars go with the app, also when the device is darker or lighter than it. */
function browserColor(themeMode: ThemeMode): void {
  for (const color of document.querySelectorAll<HTMLMetaElement>("meta[name=theme-color]")) {
    const { brightness } = color.dataset;
    const follows = `(prefers-color-scheme: ${brightness})`;
    color.media = themeMode === "system" ? follows : themeMode === brightness ? "all" : "not all";
  }
}

function parsed(json = "null"): unknown {
  try {
    return JSON.parse(json);
  } catch {
    return undefined; // as if nothing had been stored
  }
}

/** The stored value under `field`, if it is one that we know. */
function chosen<V extends string>(
  stored: unknown,
  field: string,
  values: readonly V[],
): V | undefined {
  const value = (stored as Record<string, unknown> | undefined | null)?.[field];
  return values.find((known) => known === value);
}
