/*
 * Opens a chat, cuts the network once the files listed in the page's meta tag have been fetched,
 * and sends a photo. The photo must show in the chat while offline and reach the server after the
 * network is back.
 */
import { chooseFiles } from "./choose_files";
import { expect, test } from "./fixtures";
import { button } from "./on_screen";
import { openChat } from "./open_chat";
import { pictureFile } from "./picture_file";

test("a photo that is sent without a network waits in its chat, as a photo", async ({
  server,
  ann,
  bob,
}) => {
  const { context, page } = ann;
  const fetched = new Set<string>();
  // Listening starts before the app opens, so no early file is missed. The leading slash is cut
  // off to match the listed names.
  page.on("requestfinished", (request) => fetched.add(new URL(request.url()).pathname.slice(1)));
  await openChat(ann, bob.name);
  const files = await page.locator("meta[name=thread-files]").getAttribute("content");
  // Without the meta tag this is undefined, which never equals an empty list, so the test fails
  // instead of passing unchecked.
  const missing = () => files?.split(" ").filter((file) => !fetched.has(file));
  await expect.poll(missing).toEqual([]);
  await context.setOffline(true);

  await button(page, "更多").tap();
  await chooseFiles(button(page, "相册"), pictureFile("a.png", 300));
  await expect(page.locator("[data-page='/media/picker'] img").first()).toBeVisible();
  await button(page, "确定 (1)").tap();
  await expect(
    page.getByRole("listitem").last().getByRole("img", { name: "[图片]" }),
  ).toBeVisible();

  await context.setOffline(false);
  // The list must hold exactly one entry, so a photo sent twice would fail too.
  await expect
    .poll(() => server.asked("msgSend").map(({ msgContent }) => msgContent.body.case))
    .toEqual(["image"]);
});
