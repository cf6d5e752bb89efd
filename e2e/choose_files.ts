import type { Locator } from "@playwright/test";

type Files = Parameters<Locator["setInputFiles"]>[0];

/** Taps what asks for files of the device, and chooses these. */
export async function chooseFiles(way: Locator, files: Files): Promise<void> {
  const asked = way.page().waitForEvent("filechooser");
  await way.tap();
  await (await asked).setFiles(files);
}
