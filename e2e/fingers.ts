import type { Locator } from "@playwright/test";

/** Gives the function that lays so many fingers side by side on something. They stay until the next call. */
export async function fingersOn(target: Locator): Promise<(count: number) => Promise<void>> {
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {};
  const screen = await target.page().context().newCDPSession(target.page());
  let before = 0;
  return async (count) => {
    const touchPoints = Array.from({ length: count }, (_, id) => ({
      x: x + width / 2 + id * 10,
      y: y + height / 2,
      id,
    }));
    const type = count > before ? "touchStart" : "touchEnd";
    before = count;
    await screen.send("Input.dispatchTouchEvent", { type, touchPoints });
  };
}
