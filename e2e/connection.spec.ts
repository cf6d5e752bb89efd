/*
 * Watches from the browser's side which requests the client makes, and how it recovers when a
 * script or the network fails. Code given to `ann.lab` works on the session and the api directly,
 * while listeners and routes on the page see or stop what goes out.
 */
import * as dto from "~/dto";
import { expect, test } from "./fixtures";
import { button, onPage } from "./on_screen";
import { openChat } from "./open_chat";

test("only the first envelope is under the key that everyone has", async ({ ann }) => {
  const envelopes: Buffer[] = [];
  ann.page.on("request", (request) => {
    const body = request.postDataBuffer();
    if (body) envelopes.push(body);
  });
  await ann.lab(async ({ session, api }) => {
    await session.visit();
    await api.defaultApiClient.userLoginPasswordConfirm({ handle: "nobody" });
  });

  // Five bytes are enough to tell the envelopes apart: the first begins differently from the two
  // after it, which begin alike.
  const beginnings = envelopes.map((envelope) => envelope.toString("hex", 0, 5));
  expect(beginnings).toEqual(["0a02693112", "0a026c3112", "0a026c3112"]);
  for (const envelope of envelopes) {
    // Nobody on the way may read the request id from outside the encrypted part.
    expect(dto.isSet(dto.decode(dto.SecureRequestSchema, envelope), "reqId")).toBe(false);
  }
});

test("only addresses of the web are asked for anything", async ({ ann }) => {
  const posts: string[] = [];
  ann.page.on("request", (request) => request.method() === "POST" && posts.push(request.url()));
  const answers = await ann.lab(async ({ session }) => [
    await session.visit(""),
    await session.visit("/api"),
    await session.visit("ftp://127.0.0.1"),
  ]);
  expect(answers).toEqual([undefined, undefined, undefined]);
  expect(posts).toEqual([]);
});

test("a worker that can't be loaded keeps nobody waiting, and the next start loads it", async ({
  ann,
}) => {
  const visit = () => ann.lab(async ({ session }) => Boolean(await session.visit()));
  await ann.page.route("**/assets/thread_main-*.js", (route) => route.abort());
  expect(await visit()).toBe(false);
  await ann.page.unrouteAll();
  expect(await visit()).toBe(true);
});

test("a list that breaks off with the network comes once that is back", async ({ server, ann }) => {
  await openChat(ann, "产品研发群");
  // With a minute's delay the answer can't come before the network goes. It holds for one request
  // only, so the next one is answered without it.
  server.interfere("chatUserSearch", { delayMs: 60_000, times: 1 });
  await button(ann.page, "查看全部群成员").click();
  await expect.poll(() => server.asked("chatUserSearch")).toHaveLength(1);

  const members = onPage(ann.page, "/chat/groupSetting/member");
  await server.suspend();
  await expect(members).toContainText("加载失败");
  await server.resume();
  await expect(members.getByRole("listitem").first()).toBeVisible();
});
