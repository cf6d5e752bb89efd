import { logInfo } from "~/base/log";
import { page } from "~/widgets/navigator/route";

export const roomPage = page(() => import("~/pages/meeting/room/MeetingPage"), "MeetingPage");

/** Whoever accepts a call wants to see the other one at once. */
export async function roomPagePreload(): Promise<void> {
  try {
    await roomPage.load();
  } catch (error) {
    logInfo(`the page of the room isn't here yet: ${error}`);
  }
}
