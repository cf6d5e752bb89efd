/*
 * Tests the connection without any screen: the code given to `lab` starts sessions and makes
 * calls, and the outcome is read from two sides, the updates gathered by the session and the
 * requests logged by the server. Trouble comes from `interfere`, from suspending or silencing the
 * server, or from scripted servers with prepared answers. Long waits are shortened by a faster
 * clock on the phone, so times measured by the test are multiplied by its speed. Where an earlier
 * state would satisfy a wait, the gathered updates are dropped first.
 */
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { transport } from "../server/wire/envelope";
import { setClock } from "./clock";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";

const signIn = (phone: Phone) =>
  phone.lab(({ session }, account) => session.signIn(account), phone.account);

const reaches = (phone: Phone, state: "Connecting" | "Connected") =>
  phone.lab(({ session }, state) => session.reached(state), state);

/**
 * Signing in alone doesn't mean that the socket is open. Tests that count on pushes, or on calls
 * going by the socket, need the wait for Connected.
 */
async function connected(phone: Phone) {
  const userAuthInfo = await signIn(phone);
  await reaches(phone, "Connected");
  return userAuthInfo;
}

/** From now on only what is new counts. */
const forgetUpdates = (phone: Phone) => phone.lab(({ session }) => void session.updates.splice(0));

/** The messages that have reached a phone, in their order. */
const texts = (phone: Phone) =>
  phone.lab(({ session, api }) =>
    session.updates.flatMap((update) => {
      if (update.type !== "PushUpdate") return [];
      const { body } = api.responseOf("msgPushByUser", update.response)?.msg.msgContent ?? {};
      return body?.case === "text" ? [body.value.content] : [];
    }),
  );

/**
 * The content doubles as msgIdClient, and a second try of the same call carries the same one. The
 * receiver must still see the message once.
 */
const say = (phone: Phone, server: LocalServer, content: string) =>
  phone.lab(({ api }, message) => api.throwingApiClient.msgSend(message), {
    ...text(server, content),
    msgIdClient: content,
  });

/** A text for the chat that all are in. */
function text(server: LocalServer, content: string) {
  // The first chat with more than two members; without one the id is empty.
  const [chat] = [...server.world.chats.values()].filter(({ members }) => members.size > 2);
  return {
    chatId: chat?.id ?? "",
    msgType: dto.MsgType.TEXT,
    msgContent: { body: { case: "text", value: { content } } },
  } as const;
}

/** The roads by which the requests for something came in. */
const roads = (server: LocalServer, method: string) =>
  server.requests.filter((request) => request.method === method).map(({ over }) => over);

test("a message goes by the socket alone; when its answer gets lost, once more by HTTP", async ({
  server,
  ann,
  bob,
}) => {
  await connected(ann);
  await connected(bob);
  await say(ann, server, "午饭？");
  expect(roads(server, "msgSend")).toEqual(["socket"]);

  // The request comes in but its answer is thrown away, so the phone can't know whether the
  // message was taken.
  server.interfere("msgSend", { drop: true, times: 1 });
  await say(ann, server, "在吗");
  // The first message took one road; the second came by the socket, got no answer, and came again
  // by HTTP. Bob still gets it once.
  expect(roads(server, "msgSend")).toEqual(["socket", "socket", "http"]);
  await expect.poll(() => texts(bob)).toEqual(["午饭？", "在吗"]);
});

test("messages arrive in the order in which they were sent", async ({ server, ann, bob }) => {
  await connected(ann);
  // Long and short texts take turns: 0 makes 9000 characters, 1 a single one, 10 makes 18000. If a
  // short one could be finished while a long one before it is still being worked on, the order
  // would break.
  const sent = Array.from({ length: 40 }, (_, index) => `${index}`.repeat(index % 2 ? 1 : 9000));
  for (const content of sent) {
    await server.as(bob.phoneNumber).msgSend(text(server, content));
  }
  await expect.poll(() => texts(ann)).toEqual(sent);
});

test("a push that can't be read takes no other with it", async ({ server, ann, bob }) => {
  await connected(ann);
  const { world } = server;
  // An unknown field is written out as it stands, so this one arrives under the number of msgBase.
  // Wire type 2 begins with a length: it promises nine bytes and none follow, so decoding has to
  // fail.
  const cutOff = { no: dto.MsgSchema.field.msgBase.number, wireType: 2, data: Uint8Array.of(9) };
  const msg = { $typeName: "dto.Msg", $unknown: [cutOff] } as unknown as dto.Msg;
  // What follows so many closely comes together.
  const before = Array.from({ length: 9 }, (_, index) => `${index}`);
  for (const each of before) await server.as(bob.phoneNumber).msgSend(text(server, each));
  // Put straight into the outgoing pushes, as no call to msgSend could produce such a message.
  world.outside.push(world.member(ann.userId), { msg, userSeqId: 0n, isMute: true });
  await server.as(bob.phoneNumber).msgSend(text(server, "午饭？"));
  await expect.poll(() => texts(ann)).toEqual([...before, "午饭？"]);
});

// The slow clock is the hard case: 8 s before the end, a phone that trusted its own time would see
// 600 + 8 = 608 s left and not renew the token.
for (const [clock, aheadMs] of [
  ["right", 0],
  ["10 minutes slow", -600_000],
] as const) {
  test(`a token about to expire is renewed once for two calls; the phone's clock is ${clock}`, async ({
    server,
    ann,
  }) => {
    await setClock(ann, { aheadMs });
    const userAuthInfo = await connected(ann);
    const before = server.requests.length;
    await ann.lab(
      async ({ session, api, dto }, [userAuthToken, expiresAt]) => {
        // The time comes into the lab as a number and becomes the bigint that the field needs
        // here.
        const userAuthTokenExpiresAt = BigInt(expiresAt);
        const userAuthInfo = dto.make(dto.UserAuthInfoSchema, {
          userAuthToken,
          userAuthTokenExpiresAt,
        });
        // Without the regular renewal and without a socket, only the two calls below can cause the
        // token to be renewed.
        await session.start({ userAuthInfo, refreshUserAuthInterval: false, connectWs: false });
        const { msgPullByUser } = api.throwingApiClient;
        // Both start at the same moment, so the second has to wait for the renewal begun by the
        // first instead of asking for its own.
        await Promise.all([msgPullByUser({}), msgPullByUser({})]);
      },
      [userAuthInfo.userAuthToken, Date.now() + 8_000] as const,
    );

    const requests = server.requests.slice(before);
    expect(requests.map(({ method }) => method)).toEqual([
      "transportInit",
      "clientInit",
      "userTokenRefresh",
      "msgPullByUser",
      "msgPullByUser",
    ]);
    // The tokens of the two msgPullByUser requests. They must be equal, and differ from the one
    // given at the start, which shows that neither call went out before the renewal.
    const [old, renewed] = requests.slice(-2).map(({ request }) => request.userAuthToken);
    expect(renewed).toBe(old);
    expect(renewed).not.toBe(userAuthInfo.userAuthToken);
  });
}

test("a server whose key isn't vouched for gets no password", async ({ ann, scriptedServer }) => {
  // One line break more, and the key is no longer the one that was vouched for, though everything
  // else is as the real server says it.
  const impostor = await scriptedServer({
    transportInit: { ...transport, transportPublicKey: `${transport.transportPublicKey}\n` },
  });
  await ann.lab(async ({ session, api }, url) => {
    await session.visit(url);
    // It would wait for a better server for ever.
    const login = api.defaultApiClient.userLoginPasswordConfirm({ passwordHash: "digest" });
    await api.initApi({});
    // Settles the login that is still waiting; without the reset the next line would not return.
    api.resetApiWorker();
    await login;
  }, impostor.url);

  // A set, because the start may be tried more than once; what counts is that nothing beyond
  // transportInit was asked, and so no password went out.
  expect(new Set(impostor.calls)).toEqual(new Set(["transportInit"]));
  expect(ann.log.join()).toContain("invalid public key");
});

test("the built-in key serves only to set up a new server", async ({ ann, scriptedServer }) => {
  const builtIn = { ...transport, transportAlgorithm: "i1" };
  // Says nothing of a setup, so the same key that is accepted from the other server is refused
  // here.
  const old = await scriptedServer({ transportInit: builtIn });
  const fresh = await scriptedServer({
    transportInit: builtIn,
    clientInit: { serverNeedSetup: true },
  });
  const visit = (url: string) =>
    ann.lab(async ({ session }, url) => {
      return (await session.visit(url))?.secureInfo.transportAlgorithm;
    }, url);
  expect(await visit(old.url)).toBeUndefined();
  expect(await visit(fresh.url)).toBe("i1");

  // Someone who was a member there gives nothing of that away.
  await ann.lab(async ({ session, api, dto }, backendUrl) => {
    const userAuthInfo = dto.make(dto.UserAuthInfoSchema, { userAuthToken: "secret" });
    await session.start({ appInfo: new api.AppInfo({ backendUrl }), userAuthInfo });
    await session.reached("Disconnected");
  }, fresh.url);
  // One pair of calls for the visit and one for the start with a token. The second gets no further
  // than the first, and no request carried the token.
  expect(fresh.calls).toEqual(["transportInit", "clientInit", "transportInit", "clientInit"]);
  expect([...fresh.tokens]).toEqual([]);
});

test("an answer without a token doesn't cost the token we have", async ({
  ann,
  scriptedServer,
}) => {
  // The renewal succeeds but brings only a user id; taking that answer as it is would wipe out the
  // token.
  const server = await scriptedServer({
    userTokenRefresh: { userAuthInfo: { userId: "u1" } },
    msgPullByUser: {},
  });
  const updates = await ann.lab(async ({ session, api, dto }, backendUrl) => {
    const fields = dto.encode(dto.make(dto.UserAuthInfoSchema, { userAuthToken: "old" }));
    const unknownField = [0xf0, 0x2e, 7]; // a newer server may have some
    const userAuthInfo = dto.decode(
      dto.UserAuthInfoSchema,
      Uint8Array.of(...fields, ...unknownField),
    );
    const appInfo = new api.AppInfo({ backendUrl });
    await session.start({ appInfo, userAuthInfo, connectWs: false });
    await api.throwingApiClient.msgPullByUser({});
    // An update of another type would give false, so the expected list also says that there was
    // exactly one update, and that it held the old token.
    return session.updates.map(
      (update) => update.type === "UserAuthUpdate" && update.userAuthInfo.userAuthToken,
    );
  }, server.url);
  expect(server.calls).toContain("userTokenRefresh");
  expect(updates).toEqual(["old"]);
});

test("a refused token ends the session", async ({ server, ann }) => {
  await connected(ann);
  // Without `times` the refusal holds for every renewal, so trying again can't save the session.
  server.interfere("userTokenRefresh", { fail: 40000005 });
  const ended = await ann.lab(async ({ session, dto }) => {
    const userAuthInfo = dto.make(dto.UserAuthInfoSchema, { userAuthToken: "old" });
    await session.start({ userAuthInfo });
    // The end is reported as an update with an empty token; the user id in it has to be empty too.
    const { userAuthInfo: last } = await session.reported(
      "UserAuthUpdate",
      (update) => update.userAuthInfo.userAuthToken === "",
    );
    return last.userId;
  });
  expect(ended).toBe("");
});

test("a silent server is left after 40 s, and once it speaks again, so do the members", async ({
  server,
  ann,
  bob,
}) => {
  // The phone's clock runs 20 times as fast: its 40 s pass in 2 s, and the measured time is
  // multiplied to compare it.
  const speed = 20;
  await setClock(ann, { speed });
  const begin = Date.now();
  await connected(ann);
  // Drops the updates of the first connection, so that the Connecting awaited below is the one
  // that the silence brings about.
  await forgetUpdates(ann);
  server.setSilent(true);
  await reaches(ann, "Connecting");
  expect((Date.now() - begin) * speed).toBeGreaterThan(40_000);

  server.setSilent(false);
  await reaches(ann, "Connected");
  // Being connected again isn't enough: a message from another member has to come through as well.
  await server.as(bob.phoneNumber).msgSend(text(server, "回来了"));
  await expect.poll(() => texts(ann)).toEqual(["回来了"]);
});

test("a call that always gets lost has the phone connect ever more seldom", async ({
  server,
  ann,
}) => {
  await setClock(ann, { speed: 5 });
  // No number of times is given, so each new connection runs into the same loss again.
  server.interfere("emojiInitListGet", { lose: true });
  await begin(ann);
  /** By the phone's own clock. */
  const connectedAt = () =>
    server.requests
      .filter(({ method }) => method === "clientConnectionEstablish")
      .map(({ request }) => Number(request.timestamp));
  await expect.poll(() => connectedAt().length).toBeGreaterThanOrEqual(12);
  // Compares the eleventh and the twelfth connection, when the pauses have had time to grow. The
  // timestamps come from the phone's own clock, so nothing is multiplied by the speed.
  const [before = 0, after = 0] = connectedAt().slice(10);
  expect(after - before).toBeGreaterThan(7_000);
});

test("a socket that soon breaks after the server was away for long is replaced at once", async ({
  server,
  ann,
}) => {
  const speed = 20;
  await setClock(ann, { speed });
  await connected(ann);
  // Takes the server away for a time and gives the milliseconds from its return until the phone is
  // connected, both by the phone's clock: 90_000 lasts 4.5 s here. The updates are dropped after
  // the suspension, so that only a new Connected ends the wait.
  const loseServer = async (awayMs: number) => {
    await server.suspend();
    await forgetUpdates(ann);
    await new Promise((resolve) => setTimeout(resolve, awayMs / speed));
    await server.resume();
    const before = Date.now();
    await reaches(ann, "Connected");
    return (Date.now() - before) * speed;
  };
  // The long absence lets the pause between tries grow. The connection after it has to bring the
  // pause down again, or the next short break would be waited out just as long.
  await loseServer(90_000);
  // A busy machine may need a second try; the pause would only grow.
  await expect.poll(() => loseServer(0), { interval: 20 }).toBeLessThan(7_000);
});

test("while the server is gone calls fail; when it is back, so is the connection", async ({
  server,
  ann,
  bob,
}) => {
  await connected(ann);
  await server.suspend();
  // Whether it is an ApiError is decided inside the lab, where the class is at hand; only a string
  // comes out.
  const call = () =>
    ann.lab(({ api }) =>
      api.throwingApiClient.msgPullByUser({}).then(
        () => "answered",
        (error) => (error instanceof api.ApiError ? String(error) : "something else"),
      ),
    );
  expect(await call()).toBe("ApiError(code=400, msg=Unknown Error)");

  await forgetUpdates(ann);
  await server.resume();
  await reaches(ann, "Connected");
  expect(await call()).toBe("answered");
  await server.as(bob.phoneNumber).msgSend(text(server, "回来了"));
  await expect.poll(() => texts(ann)).toEqual(["回来了"]);
});

test("a reset answers all who wait, and ends an unfinished start without a word", async ({
  server,
  ann,
}) => {
  await signIn(ann);
  // Both delays are far longer than the test needs, so the reset finds the calls and the start
  // still open.
  server.interfere("msgPullByUser", { delayMs: 60_000 });
  server.interfere("clientInit", { delayMs: 60_000 });
  const results = await ann.lab(async ({ api }) => {
    const heard: string[] = [];
    // The two clients differ in how they fail: the throwing one rejects, the default one gives
    // undefined. A reset must settle both.
    const raised = api.throwingApiClient.msgPullByUser({}).catch(String);
    const quiet = api.defaultApiClient.msgPullByUser({});
    // The callback would note any error of the start; the empty list expected below says that the
    // reset ended it without calling this.
    const started = api.initApi({}, async (error) => {
      heard.push(String(error));
      return undefined;
    });
    // Gives the calls time to get under way, so that the reset hits work in progress.
    await new Promise((resolve) => setTimeout(resolve, 100));
    api.resetApiWorker();
    return [
      await raised,
      await quiet,
      await started,
      heard,
      await api.defaultApiClient.msgPullByUser({}),
    ];
  });
  expect(results).toEqual([
    "ApiError(code=400, msg=Unknown Error)",
    undefined,
    undefined,
    [],
    undefined,
  ]);
});

test("a server that opens its socket later still hears that the app is in the background", async ({
  server,
  ann,
}) => {
  const { userAuthToken } = await signIn(ann);
  await forgetUpdates(ann);
  await ann.lab(({ session, api, dto }, userAuthToken) => {
    const userAuthInfo = dto.make(dto.UserAuthInfoSchema, { userAuthToken });
    // Not awaited, so the state of the app is set while there is no connection yet to tell it
    // over. It has to be kept until there is one.
    void session.start({ userAuthInfo });
    api.updateClientConnectionState({ offlinePushNewMessage: true });
  }, userAuthToken);
  await reaches(ann, "Connected");
  // Takes the latest request about the connection, so it doesn't matter whether the state comes
  // with the establishing or in a call of its own.
  const told = () =>
    server.requests.findLast(({ method }) => method.startsWith("clientConnection"))?.content;
  await expect.poll(told).toMatchObject({ connectionState: { offlinePushNewMessage: true } });
});

test("the answer of a server that the user has turned away from changes nothing", async ({
  server,
  ann,
  scriptedServer,
}) => {
  const other = await scriptedServer({ clientInit: { orgName: "另一家" } });
  // Holds back the first server's answer for half a second, in which the second start overtakes
  // it. The first visit then has to give undefined, not the server left behind.
  server.interfere("clientInit", { delayMs: 500, times: 1 });
  const results = await ann.lab(async ({ session, api }, backendUrl) => {
    const first = session.visit();
    const appInfo = new api.AppInfo({ backendUrl });
    const second = await api.initApi({ appInfo });
    const { orgName } = api.sharedApiContext().appInfo.init;
    return [await first, second?.clientInitResp.orgName, orgName];
  }, other.url);
  expect(results).toEqual([undefined, "另一家", "另一家"]);
});

test("where the browser may not post, the device does", async ({ server, ann }) => {
  const posted = await ann.lab(async ({ session, platform, api }, account) => {
    let posts = 0;
    // Stands in for the device's own way of posting and counts how often it is used; the bytes go
    // through unchanged in both directions.
    const post: typeof platform.post = async ({ url, headers, body }) => {
      posts++;
      return new Uint8Array(
        await (await fetch(url, { method: "POST", headers, body })).arrayBuffer(),
      );
    };
    Object.assign(platform, { post });
    await session.signIn(account);
    const before = posts;
    await api.throwingApiClient.msgPullByUser({});
    // From here on the device fails as well, and the call has to end in the same ApiError as any
    // lost connection, not in the raw error.
    Object.assign(platform, { post: () => Promise.reject(new Error("no network")) });
    return [posts - before, await api.throwingApiClient.msgPullByUser({}).catch(String)];
  }, ann.account);
  // One call made exactly one post, so the device was used and nothing was sent twice.
  expect(posted).toEqual([1, "ApiError(code=400, msg=Unknown Error)"]);
  expect(server.requests.map(({ method }) => method)).toContain("msgPullByUser");
});
