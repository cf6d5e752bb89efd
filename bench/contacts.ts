/*
 * Scrolls through a department that holds the whole membership and yields the share of late
 * frames. The members are put into the server's first department before the phone exists, and the
 * phone then taps its way from the contacts to that department.
 */
import { signedInBefore } from "../e2e/signed_in_before";
import type { Bench, Figure } from "./tools/bench";
import { lateFrames } from "./tools/late_frames";

/** A department with 20,000 people, on a phone whose processor is four times slower than ours. */
export default async function* contacts(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server({ size: { members: 20_000, chats: 20, msgs: 20 } });
  const { departments, members } = server.world;
  [...departments.values()][0]?.members.push(...members.values());
  const phone = await bench.phone({ server, slowdown: 4 });
  await signedInBefore(phone);

  const { page } = phone;
  await page.goto("/");
  const list = page.locator("[data-page='/home/contact/department']").getByRole("listitem");
  await page.getByRole("button", { name: "通讯录" }).tap();
  await page.getByRole("button", { name: "组织部门" }).tap();
  await list.first().getByRole("button").tap();
  // The locator also matches the rows of the departments tapped before, so a person's name tells
  // that the people have arrived.
  await list.filter({ hasText: "张三" }).waitFor();
  const late = await lateFrames(page, { times: 40, distance: -500 });
  yield { name: "frames over 33 ms while scrolling 20,000 people", value: late, unit: "%" };
}
