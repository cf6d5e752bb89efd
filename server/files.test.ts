/*
 * Sends files up and down over real HTTP, as a signed-in client does. An upload is prepared, gets
 * an address for each announced chunk, takes the chunks by these addresses and is confirmed with
 * size and digest; a download asks for an address first, too. Each test has a server of its own,
 * so changed settings such as the chunk size or the lifetime of addresses don't reach the next.
 */
import { createHash, randomBytes } from "node:crypto";
import { once } from "node:events";
import { Agent, request } from "node:http";
import { afterEach, beforeEach, expect, test } from "vitest";
import * as dto from "~/dto";
import { type LocalServer, startServer } from "./index";
import { TestClient } from "./testing/client";

let server: LocalServer;
let phone: TestClient;
beforeEach(async () => {
  server = await startServer();
  // Cuts the 2500 bytes into chunks of 1000, 1000 and 500.
  server.world.files.chunkSize = 1000;
  phone = new TestClient(server.url);
  await phone.signIn("+8613800138001", "demo1234");
});
afterEach(() => server.stop());

const sha1 = (bytes: Buffer) => createHash("sha1").update(bytes).digest("hex");
const content = randomBytes(2500);
const hashList = [{ hashAlgorithm: "sha1", hash: sha1(content) }];

async function addressFor(uploadId: string, chunkId: number, bytes = chunk(chunkId)) {
  const announced = { chunkId: BigInt(chunkId), size: BigInt(bytes.length), hash: sha1(bytes) };
  const { chunkList } = await phone.call("fileUploadUrlGet", { uploadId, chunkList: [announced] });
  return chunkList[0]?.uploadUrl ?? dto.emptyOf(dto.RequestUrlSchema);
}

/**
 * Announces `bytes` but puts `sent`, so that a test can let the two differ. The returned `put`
 * uses the same address once more.
 */
async function send(uploadId: string, chunkId: number, bytes = chunk(chunkId), sent = bytes) {
  const { url, method } = await addressFor(uploadId, chunkId, bytes);
  const put = () => fetch(server.url + url, { method, body: sent });
  return { put, status: (await put()).status };
}

/**
 * Ids count from 1. Chunk 3 asks for 2000 to 3000 and gets the 500 bytes that are left.
 */
const chunk = (id: number) => content.subarray((id - 1) * 1000, id * 1000);

async function upload(): Promise<dto.File> {
  const size = BigInt(content.length);
  const { uploadId, chunkCount } = await phone.call("fileUploadPrepare", {
    filename: "a.bin",
    size,
  });
  expect(chunkCount).toBe(3n);
  // Out of order, so the server has to join the chunks by id and not by arrival.
  for (const id of [3, 1, 2]) expect((await send(uploadId, id)).status).toBe(200);
  return (await phone.call("fileUploadConfirm", { uploadId, filename: "a.bin", size, hashList }))
    .file;
}

async function download(item: { uri: string; rangeStart?: bigint; rangeEnd?: bigint }) {
  const { itemList } = await phone.call("fileDownloadUrlGet", { itemList: [item] });
  const { url = "", header } = itemList[0]?.urlList[0] ?? {};
  const answer = await fetch(server.url + url, { headers: header });
  return { status: answer.status, bytes: Buffer.from(await answer.arrayBuffer()) };
}

test("what goes up in chunks comes down whole, and by ranges", async () => {
  const { uri } = await upload();
  expect(await download({ uri })).toEqual({ status: 200, bytes: content });
  const rest = { status: 206, bytes: content.subarray(900) };
  expect(await download({ uri, rangeStart: 900n })).toEqual(rest);
  // The end of a range belongs to it: 900 to 1100 are 201 bytes, hence 1101 for `subarray`.
  const part = { status: 206, bytes: content.subarray(900, 1101) };
  expect(await download({ uri, rangeStart: 900n, rangeEnd: 1100n })).toEqual(part);
  // The last byte is 2499, so a range from 2500 has nothing to give.
  expect((await download({ uri, rangeStart: 2500n })).status).toBe(416);
});

test("a chunk address takes what was announced for it, once", async () => {
  const { uploadId } = await phone.call("fileUploadPrepare", { size: 2500n });
  const { put, status } = await send(uploadId, 1);
  expect([status, (await put()).status]).toEqual([200, 400]);
  // Chunk 1 is as long as the announced chunk 2, so only the digest tells them apart; the next
  // line sends too many bytes instead.
  expect((await send(uploadId, 2, chunk(2), chunk(1))).status).toBe(400);
  expect((await send(uploadId, 2, chunk(2), content)).status).toBe(400);
  await expect(phone.call("fileUploadConfirm", { uploadId })).rejects.toThrow("文件不完整");
});

test("what is too large is refused, and its connection is good for the next request", async () => {
  // With a single kept socket the requests follow each other on one connection. A reset in between
  // would make `once` reject and fail the test.
  const agent = new Agent({ keepAlive: true, maxSockets: 1 });
  const ask = async (method: string, path: string, body?: Buffer) => {
    const [answer] = await once(
      request(server.url + path, { agent, method }).end(body),
      "response",
    );
    // The body has to be read to its end before the agent can use the socket again.
    await once(answer.resume(), "end");
    return answer.statusCode;
  };
  const { uploadId } = await phone.call("fileUploadPrepare", { size: 2500n });
  const { url } = await addressFor(uploadId, 1);
  expect(await ask("PUT", url, Buffer.alloc(200_000))).toBe(400);
  expect(await ask("POST", "/api/v1/gateway", Buffer.alloc(17_000_000))).toBe(413);
  expect(await ask("GET", "/contact")).toBe(200);
  agent.destroy();
});

test("addresses expire, and can't be made up", async () => {
  const { uri } = await upload();
  // Addresses given out from here on have already expired. The upload above had to come first.
  server.world.files.addressLifetimeMs = -1;
  expect((await download({ uri })).status).toBe(403);
  expect((await fetch(`${server.url}/files/a/${uri}`)).status).toBe(403);
  const { uploadId } = await phone.call("fileUploadPrepare", { size: 2500n });
  expect((await send(uploadId, 1)).status).toBe(400);
});

test("a file is found again by its digest", async () => {
  const file = await upload();
  const known = await phone.call("fileUploadHashCheck", { size: 2500n, hashList });
  expect(known).toEqual(dto.make(dto.FileUploadHashCheckRespSchema, { isExist: true, file }));
  // The digest is the same but the size is one byte off, and both have to match.
  const other = await phone.call("fileUploadHashCheck", { size: 2501n, hashList });
  expect(other.isExist).toBe(false);
});
