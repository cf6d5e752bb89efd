/** Puts the app's pages over the lab, which does without them as a rule, and gives what to open there. */
export async function show() {
  const screens = await import("./app_screens");
  await screens.show();
  return screens;
}
