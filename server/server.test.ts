import { afterEach, beforeEach, expect, test } from "vitest";
import { type LocalServer, startServer } from "./index";
import { TestClient } from "./testing/client";

let server: LocalServer;
beforeEach(async () => {
  server = await startServer();
});
afterEach(() => server.stop());

test("a sent text reaches the other member and the sender's own devices", async () => {
  const ann = await TestClient.signedIn(server.url, "+8613800138001");
  const bob = await TestClient.signedIn(server.url, "+8613800138002");
  const [chat] = server.world.chats.values();

  const text = {
    msgIdClient: "c1",
    chatId: chat?.id,
    msgContent: { body: { case: "text", value: { content: "中午吃饭？" } } },
  } as const;
  const sent = await ann.ask("msgSend", text);
  const again = await ann.call("msgSend", text);
  expect(again).toEqual(sent);

  const own = await ann.push("text");
  const received = await bob.push("text");
  expect(received.content.content).toBe("中午吃饭？");
  expect(own.msg.msgId).toBe(sent.msgId);
  expect(own.msg.msgBase.msgIdClient).toBe("c1");
  const inbox = await bob.call("msgPullByUser", { limit: 10n });
  expect(inbox.msgList).toEqual([received.msg]);
});
