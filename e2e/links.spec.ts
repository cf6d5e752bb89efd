/*
 * Has Bob send Ann a message with a bare address in it, and checks that a tap on it opens a second
 * page while the chat stays open in the first.
 */
import { textMsg } from "../server/testing/messages";
import { expect, test } from "./fixtures";
import { openChat } from "./open_chat";

test("a link in a message opens beside the app", async ({ server, ann, bob }) => {
  await openChat(ann, bob.name);
  const { user } = await server.as(ann.phoneNumber).userProfileGet({});
  const me = server.as(bob.phoneNumber);
  const { chatId } = (await me.privateCreateOrGet({ userId: user.userId })).chat;
  await me.msgSend({ chatId, ...textMsg("The menu: a.io/x") });

  await ann.context.route("http://a.io/x", (route) => route.fulfill({ body: "Noodles" }));
  // Listening starts before the click, so that a page that opens at once isn't missed.
  const opened = ann.context.waitForEvent("page");
  await ann.page.getByRole("link", { name: "a.io/x" }).click();
  await expect((await opened).getByText("Noodles")).toBeVisible();
  await expect(ann.page.getByRole("heading", { name: bob.name })).toBeVisible();
});
