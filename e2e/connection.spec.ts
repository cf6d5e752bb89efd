import * as dto from "~/dto";
import { expect, test } from "./fixtures";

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

  const beginnings = envelopes.map((envelope) => envelope.toString("hex", 0, 5));
  expect(beginnings).toEqual(["0a02693112", "0a026c3112", "0a026c3112"]);
  for (const envelope of envelopes) {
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
  await ann.page.route("**/assets/main-*.js", (route) => route.abort());
  expect(await visit()).toBe(false);
  await ann.page.unrouteAll();
  expect(await visit()).toBe(true);
});
