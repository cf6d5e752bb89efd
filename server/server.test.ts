/*
 * Tests the server over its real wire: HTTP calls, the socket with its pushes, and what happens
 * when either breaks. Each test has a server and a world of its own, so it may change the clock,
 * silence the server or suspend it without undoing that. TestClient plays a phone, with call for
 * HTTP and ask for the socket. server.as acts for a member without the network, and so works even
 * while no client can reach the server.
 */
import { once } from "node:events";
import { connect } from "node:net";
import { setTimeout as delay } from "node:timers/promises";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { type LocalServer, startServer } from "./index";
import { TestClient } from "./testing/client";
import { textMsg } from "./testing/messages";

let server: LocalServer;
let log: string[];
beforeEach(async () => {
  log = [];
  // The lines are kept, so that a test can check what the terminal would show.
  server = await startServer({ log: (line) => log.push(line) });
});
afterEach(() => server.stop());

const ann = "13800138001";
const bob = "13800138002";
/**
 * Gives a phone that has signed in and opened its socket, ready for pushes.
 */
const signedIn = (phone: string) => TestClient.signedIn(server.url, `+86${phone}`);

function sharedChat() {
  // Relies on the new world already having a chat with both Ann and Bob as its first one.
  const [chat] = server.world.chats.values();
  return chat?.id ?? "";
}

test("a sent text comes back to its sender and reaches the other member, once", async () => {
  const [annsPhone, bobsPhone] = await Promise.all([signedIn(ann), signedIn(bob)]);
  const draft = { msgIdClient: "c1", chatId: sharedChat(), ...textMsg("中午吃饭？") };
  const sent = await annsPhone.ask("msgSend", draft);
  // The same draft again, this time over HTTP. Its msgIdClient marks it as a repeat, so the answer
  // is the first one and no second message arises.
  expect(await annsPhone.call("msgSend", draft)).toEqual(sent);

  const own = await annsPhone.push("text");
  expect(own.msg.msgId).toBe(sent.msgId);
  expect(own.msg.msgBase.msgIdClient).toBe("c1");
  const received = await bobsPhone.push("text");
  expect(received.content.content).toBe("中午吃饭？");
  // Starts one before the pushed message, so that the inbox must show the same message as the push
  // did.
  const inbox = await bobsPhone.call("msgPullByUser", {
    userSeqIdBegin: received.userSeqId - 1n,
    limit: 10n,
  });
  expect(inbox.msgList).toEqual([received.msg]);
});

test.each([
  ["an empty body", new Uint8Array()],
  ["noise", new Uint8Array(500).fill(7)],
  ["an envelope without content", new Uint8Array([0x0a, 0x02, 0x6c, 0x31])],
])("%s is refused on both roads, and the next client is served", async (_, bytes) => {
  const answer = await fetch(`${server.url}/api/v1/gateway`, { method: "POST", body: bytes });
  expect(answer.status).toBe(400);

  const phone = await signedIn(ann);
  const { userAuthToken } = phone.userAuthInfo;
  // A second socket beside the phone's own. The server closes the one that sent the bytes, and the
  // phone's must go on working, as the last line shows.
  const socket = new WebSocket(`${server.url}/api/v1/ws?token=${userAuthToken}`);
  await once(socket, "open");
  socket.send(bytes);
  await once(socket, "close");

  expect((await phone.ask("pingPong", {})).timestamp).toBeGreaterThan(0n);
});

test("passwords come hashed as the server asked, and only the right one signs in", async () => {
  const settings = { passwordHashAlgorithm: "sha256-salt", passwordHashSalt: "s4lt" };
  const salted = await startServer({ settings });
  const phone = new TestClient(salted.url);
  const init = await phone.call("clientInit", {});
  expect(init.userLoginPasswordHashAlgorithm).toBe("sha256-salt");

  const signIn = (passwordHash: string) =>
    phone.call("userLoginPasswordConfirm", { handle: "+8613800138000", passwordHash });
  // Written out rather than computed, so that a change in how the server joins password and salt
  // shows up here.
  const right = "aabcb4f238081e4c25bc63913c8ce19c7dd223b15b16525eed065929554fe6a3";
  expect((await signIn(right)).userAuthInfo.userAuthToken).not.toBe("");
  // Nothing at all, the password in the clear, and the right hash in capitals: the comparison is
  // exact.
  for (const wrong of ["", "Passw0rd!", right.toUpperCase()]) {
    await expect(signIn(wrong)).rejects.toThrow("账号或密码错误");
  }
  // afterEach stops only the shared server, so this one has to be stopped here.
  await salted.stop();
});

test("what members keep on their devices is under a key of their own, the same at each sign-in", async () => {
  const keyFor = async (client: TestClient) => {
    const { userClientLocalStorageEncryption } = await client.call("clientInit", {});
    return Buffer.from(userClientLocalStorageEncryption.encryptionKey).toString("hex");
  };
  const [first, second, other] = await Promise.all([ann, ann, bob].map(signedIn));
  const key = await keyFor(first as TestClient);
  // 64 hex digits are a key of 32 bytes.
  expect(key).toHaveLength(64);
  expect(await keyFor(second as TestClient)).toBe(key);
  expect(await keyFor(other as TestClient)).not.toBe(key);
  // Without a sign-in there is no member whose key it could be.
  expect(await keyFor(new TestClient(server.url))).toBe("");
});

test("a token lets in until it expires, and is renewed until its login ends", async () => {
  const [first, second] = [await signedIn(ann), await signedIn(ann)];
  const { userAuthInfo } = await first.call("userTokenRefresh", {
    userAuthInfo: first.userAuthInfo,
  });
  expect(userAuthInfo.userAuthToken).not.toBe(first.userAuthInfo.userAuthToken);

  // The second phone ends the first one's login. The request is made with the second's own token;
  // the userAuthInfo in it only names which login to end.
  await second.call("userLogout", { userAuthInfo });
  const { content } = await first.push("userLogoutNotify");
  expect(content.userLoginId).toBe(userAuthInfo.userLoginId);
  // This token hasn't expired yet. It fails because its login is gone, as do all tokens of that
  // login.
  await expect(first.call("userProfileGet", {})).rejects.toMatchObject({ code: 40000004 });

  // Puts the clock 25 hours ahead, past the 24 hours that a token lives.
  server.world.now = () => Date.now() + 25 * 60 * 60 * 1000;
  await expect(second.call("userProfileGet", {})).rejects.toMatchObject({ code: 40000004 });
  const renewed = await second.call("userTokenRefresh", { userAuthInfo: second.userAuthInfo });
  // The client takes the token for each call from this field, so the new one must be in place
  // before the next call.
  second.userAuthInfo = renewed.userAuthInfo;
  await second.call("userProfileGet", {});
  // Expiry can be mended by a refresh, but the end of a login can't.
  await expect(first.call("userTokenRefresh", { userAuthInfo })).rejects.toMatchObject({
    code: 40000004,
  });
});

test("an unknown token opens neither road", async () => {
  const stranger = new TestClient(server.url);
  await expect(stranger.call("msgPullByUser", {})).rejects.toMatchObject({ code: 40000004 });
  // The socket is refused during the HTTP handshake, before it opens, so the reason is a status
  // and not a code of the protocol.
  await expect(stranger.connect("x")).rejects.toThrow("401");
});

test("someone who hangs up before the refusal doesn't take the server along", async () => {
  // Holds the refusal back, so that the stranger is gone by the time the server writes it.
  server.setSilent(true);
  const { port, host } = new URL(server.url);
  const stranger = connect(Number(port), "127.0.0.1");
  const headers = `Host: ${host}\r\nConnection: Upgrade\r\nUpgrade: websocket`;
  stranger.write(`GET /api/v1/ws?token=x HTTP/1.1\r\n${headers}\r\n\r\n`);
  await fetch(server.url); // by its answer the other request has arrived, too
  // Resets the connection instead of closing it in good order, which makes a later write to it
  // fail on the server's side.
  stranger.resetAndDestroy();
  server.setSilent(false);
  // That someone can still sign in shows that the server has survived.
  await signedIn(ann);
});

test("an operation that isn't there fails clearly and says so on the terminal", async () => {
  const phone = await signedIn(ann);
  await expect(phone.call("msgStar", {})).rejects.toThrow("msgStar");
  expect(log).toEqual(["unknown operation: msgStar"]);
});

test("a test can refuse, delay and lose answers, a given number of times", async () => {
  const phone = await signedIn(ann);
  server.interfere("pingPong", { fail: 40000010, times: 1 });
  await expect(phone.call("pingPong", {})).rejects.toMatchObject({ code: 40000010 });
  await phone.call("pingPong", {});

  // The message is taken in and only the answer gets lost, as on a bad line. Sending the draft
  // again must return the id of the message that is already there.
  server.interfere("msgSend", { drop: true, times: 1 });
  const draft = { msgIdClient: "c1", chatId: sharedChat(), ...textMsg("在吗") };
  await expect(phone.call("msgSend", draft)).rejects.toThrow("fetch failed");
  const { msgId } = await phone.call("msgSend", draft);
  expect((await phone.push("text")).msg.msgId).toBe(msgId);
  // push took one text out of the list, so a message sent twice would leave another behind.
  expect(phone.pushes).toEqual([]);
});

test("a request that a browser repeats is done once, and answered each time", async () => {
  const phone = await signedIn(ann);
  const create = (nonce: string) => phone.call("groupCreate", { groupName: "午饭" }, nonce);
  // The delay keeps the first request unanswered while its repeat arrives. The fourth request
  // repeats it after the answer, so both moments are covered.
  server.interfere("groupCreate", { answerDelayMs: 50, times: 1 });
  const answers = await Promise.all([create("a"), create("a"), create("b")]);
  answers.push(await create("a"));
  const [a, again, b, later] = answers.map(({ chatId }) => chatId);
  expect([again, later]).toEqual([a, a]);
  // The content is the same, so only the nonce tells a repeat from a new wish.
  expect(b).not.toBe(a);
});

test("a silent server says nothing until it speaks again, and then all", async () => {
  const phone = await signedIn(ann);
  server.setSilent(true);
  const answered = phone.ask("pingPong", {}).then(() => "answered");
  await server.as(bob).msgSend({ chatId: sharedChat(), ...textMsg("有人吗") });
  // Silence can't be awaited, so the answer races against 50 ms.
  expect(await Promise.race([answered, delay(50, "silence")])).toBe("silence");

  server.setSilent(false);
  expect(await answered).toBe("answered");
  expect((await phone.push("text")).content.content).toBe("有人吗");
});

test("what happens while a socket opens arrives behind its first answer", async () => {
  const phone = new TestClient(server.url);
  await phone.signIn(`+86${ann}`, "demo1234");
  // Widens the gap between the opening of the socket and its first answer, so that Bob's message
  // falls into it.
  server.interfere("clientConnectionEstablish", { delayMs: 100 });
  const connected = phone.connect();
  // Waits until the server has the request from the socket; a message sent earlier might come
  // before the socket exists.
  await vi.waitFor(() => expect(server.requests.at(-1)?.over).toBe("socket"));
  await server.as(bob).msgSend({ chatId: sharedChat(), ...textMsg("早") });
  await connected;
  // The client can open it only with the key of that answer.
  expect((await phone.push("text")).content.content).toBe("早");
});

test("after a break the server is back at its address, with its world", async () => {
  const phone = await signedIn(ann);
  await server.suspend();
  // The client sees a broken connection, not a refusal from the server.
  await expect(phone.call("pingPong", {})).rejects.toThrow("fetch failed");
  await server.as(bob).msgSend({ chatId: sharedChat(), ...textMsg("我到了") });

  await server.resume();
  const { latestUserSeqId } = await phone.connect();
  // One before the latest, so that the message sent during the break is fetched although no push
  // brought it.
  const missed = { userSeqIdBegin: latestUserSeqId - 1n, limit: 10n };
  const { msgList } = await phone.call("msgPullByUser", missed);
  expect(msgList).toMatchObject([{ msgContent: textMsg("我到了").msgContent }]);
});
