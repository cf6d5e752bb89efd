import { setTimeout as delay } from "node:timers/promises";
import type { Phone } from "../e2e/phone";
import type { LocalServer } from "../server";
import { textMsg } from "../server/testing/messages";
import { type Bench, type Figure, median } from "./tools/bench";
import { startRelay } from "./tools/relay";

/**
 * Calls through the worker beside the same sealed bytes posted by a bare `fetch`, and the way of a
 * message beside a bare echo.
 *
 * What a call takes on top goes to sealing, opening and the two ways between page and worker, each
 * less than half a millisecond. A message goes that way twice, once for either member, and the server
 * opens and seals it in between, which takes a millisecond that no echo has.
 */
export default async function* connection(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const [ann, bob] = await Promise.all([
    bench.phone({ server }),
    bench.phone({ owner: "bob", server }),
  ]);
  await Promise.all([signIn(ann), signIn(bob)]);

  const request = ann.page.waitForRequest((request) => request.method() === "POST");
  await ann.lab(({ api }) => api.defaultApiClient.pingPong({}));
  const sealed = (await request).postDataBuffer()?.toString("base64") ?? "";

  const one = await timesOfCall(ann, sealed, 1);
  yield { name: "a call", value: one.call, floor: one.fetch, unit: "ms" };
  const eight = await timesOfCall(ann, sealed, 8);
  yield { name: "eight calls at a time", value: eight.call, floor: eight.fetch, unit: "ms" };
  yield { name: "calls like that", value: 8000 / eight.call, unit: "a second" };

  yield {
    name: "a message, until the other member has it",
    value: await messageMs(ann, bob, server),
    floor: await echoMs(ann),
    unit: "ms",
  };
}

async function signIn(phone: Phone): Promise<void> {
  await phone.lab(async ({ session }, account) => {
    await session.signIn(account);
    await session.reached("Connected");
  }, phone.account);
}

/** Median times of so many at a time, measured in turns so that both meet the same machine. */
async function timesOfCall(phone: Phone, sealed: string, atATime: number) {
  const times = await phone.lab(
    async ({ api }, { sealed, atATime }) => {
      const body = Uint8Array.from(atob(sealed), (char) => char.charCodeAt(0));
      const url = `${api.sharedApiContext().appInfo.backendUrl}/api/v1/gateway`;
      const runs: Record<"call" | "fetch", () => Promise<unknown>> = {
        call: () => api.throwingApiClient.pingPong({}),
        fetch: async () => (await fetch(url, { method: "POST", body })).arrayBuffer(),
      };
      const times = { call: [] as number[], fetch: [] as number[] };
      for (let round = 0; round < 200; round++) {
        for (const name of ["call", "fetch"] as const) {
          const start = performance.now();
          await Promise.all(Array.from({ length: atATime }, runs[name]));
          times[name].push(performance.now() - start);
        }
      }
      return times;
    },
    { sealed, atATime },
  );
  return { call: median(times.call), fetch: median(times.fetch) };
}

/** Median time from one member's send to the update in the other's interface thread. */
async function messageMs(ann: Phone, bob: Phone, server: LocalServer): Promise<number> {
  const [chat] = [...server.world.chats.values()].filter(({ members }) => members.size > 2);
  const chatId = chat?.id ?? "";
  const times: number[] = [];
  for (let round = 0; round < 30; round++) {
    await delay(100); // A flood is held back on purpose.
    await bob.lab(({ session }) => void session.updates.splice(0));
    const [arrived, sent] = await Promise.all([
      bob.lab(async ({ session }) => {
        await session.reported("PushUpdate");
        return performance.timeOrigin + performance.now();
      }),
      ann.lab(
        async ({ api }, message) => {
          const start = performance.timeOrigin + performance.now();
          await api.throwingApiClient.msgSend(message);
          return start;
        },
        { chatId, ...textMsg("午饭？") },
      ),
    ]);
    times.push(arrived - sent);
  }
  return median(times);
}

/** Median time of a frame as big as a sealed message, there and back. */
async function echoMs(phone: Phone): Promise<number> {
  const relay = await startRelay();
  const times = await phone.lab(async (_, url) => {
    const socket = new WebSocket(url);
    const heard = () =>
      new Promise((resolve) => socket.addEventListener("message", resolve, { once: true }));
    await new Promise((resolve) => socket.addEventListener("open", resolve));
    const times: number[] = [];
    for (let round = 0; round < 30; round++) {
      await new Promise((resolve) => setTimeout(resolve, 100));
      const start = performance.now();
      socket.send(new Uint8Array(700));
      await heard();
      times.push(performance.now() - start);
    }
    socket.close();
    return times;
  }, relay.url);
  relay.end();
  return median(times);
}
