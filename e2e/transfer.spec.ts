/*
 * Drives real file transfers from a browser page against a local server, and checks what each side
 * saw: the result that a transfer hands back, the requests that reached the server, and the files
 * and workers left behind. A test first sets how the server is to misbehave, through its interfere
 * hooks, then starts a transfer inside the page and steers it or waits for it. A transfer that is
 * to be steered is started without await, as its promise settles when the transfer has ended.
 * Polling the server's list of requests tells when the transfer has come far enough for the next
 * step. The page's state goes with a reload, so tests that reload sign in again before they
 * transfer anything.
 */
import { createDecipheriv, createHash } from "node:crypto";
import { setTimeout as delay } from "node:timers/promises";
import * as dto from "~/dto";
import type { TransferTask } from "~/transfer";
import type { LocalServer } from "../server";
import { readFile } from "../server/world/files";
import { setClock } from "./clock";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { Phone } from "./phone";

const KB = 1024;
const MB = 1024 * KB;

/**
 * Runs inside the page, so it has to be repeated after each reload there, although a hook has
 * signed the phone in before the test.
 */
const signIn = (phone: Phone) =>
  phone.lab(({ session }, account) => session.signIn(account), phone.account);

test.beforeEach(async ({ server }) => {
  // The chunk counts below rest on this size: 5 MB and the 16 bytes ahead of them, for instance,
  // go up in six chunks.
  server.world.files.chunkSize = MB;
});

/**
 * Settles when the upload has ended, also when it failed or was cancelled; then the record is
 * undefined and "last" tells the final state.
 */
const sendNoise = (phone: Phone, size: number) =>
  phone.lab(({ transfer }, size) => transfer.sendNoise(size), size);

/**
 * Names no transfer, so tests with a task of their own to stop call that task's methods instead.
 */
const steer = (phone: Phone, what: "pause" | "resume" | "cancel") =>
  phone.lab(({ transfer }, what) => transfer.steer(what), what);

/**
 * The record crosses into the page as encoded bytes and is handed on as such. A digest in the
 * result means that the content arrived whole; after a failure or a cancel it is undefined.
 */
const fetchFile = (phone: Phone, file: dto.File, options = {}) =>
  phone.lab(({ transfer }, { record, options }) => transfer.fetchFile(record, options), {
    record: dto.encode(file),
    options,
  });

/** A file on the server that nobody has sent, with its digest as the phones give it. */
function newFile(server: LocalServer, size: number, name = "a.txt") {
  // Repeats the name until the size is reached, so 100 bytes hold "a.txt " sixteen times and four
  // bytes more. Files of the same name and size thus share a digest, and tests can recognize the
  // content by the name within it.
  const content = Buffer.alloc(size, `${name} `);
  const digest = createHash("sha256").update(content).digest("hex");
  return { file: server.world.files.add(name, "text/plain", content), digest };
}

/** What transfers have put into the working folders of their tabs. */
const workingFiles = (phone: Phone) =>
  phone.lab(async ({ transfer }) => {
    // Each folder within "runs" has its files listed. The lists are joined into one, so an empty
    // result means that no file is left, though empty folders may still be there.
    const folders = await transfer.namesIn(await transfer.openFolder("runs"));
    const files = folders.map(async (name) =>
      transfer.namesIn(await transfer.openFolder(`runs/${name}`)),
    );
    return (await Promise.all(files)).flat();
  });

/** Where the phones began to fetch, request by request. */
const fetchedFrom = (server: LocalServer) =>
  server.files.requests
    .filter(({ method }) => method === "GET")
    .map(({ rangeStart }) => rangeStart);

test.describe("uploads", () => {
  test.beforeEach(async ({ ann }) => void (await signIn(ann)));

  // What is stored has 16 bytes more than the file, which decide the number of chunks: MB - 16
  // fills one chunk exactly, MB - 15 needs a second one for a single byte, and an empty file still
  // sends its 16 bytes as one chunk. 2,500,016 bytes make two full chunks and a part.
  for (const { size, chunks } of [
    { size: 2_500_000, chunks: 3 },
    { size: 0, chunks: 1 },
    { size: MB - 16, chunks: 1 },
    { size: MB - 15, chunks: 2 },
  ]) {
    test(`a file of ${size} bytes goes up encrypted, in chunks: ${chunks}`, async ({
      server,
      ann,
    }) => {
      const sent = await sendNoise(ann, size);
      expect(sent.last).toMatchObject({ loaded: size + 16, total: size + 16, isSuccessful: true });
      expect(server.asked("fileUploadPrepare")).toMatchObject([{ size: BigInt(size + 16) }]);
      expect(server.files.requests).toHaveLength(chunks);

      const { uri } = dto.decode(dto.FileSchema, sent.record ?? new Uint8Array());
      const stored = server.world.files.find(uri);
      if (!stored) throw new Error("the server doesn't know the file");
      // The end of the range is the last byte that is read, not the one after it: size + 16 bytes
      // end at size + 15.
      const object = Buffer.concat(await readFile(stored, 0, size + 15).toArray());
      const { encryption, hashList } = stored.file;
      // The stored object begins with the 16 bytes of the initial counter, and the encrypted
      // content follows. The key comes from the file's record on the server.
      const decipher = createDecipheriv(
        "aes-256-ctr",
        encryption.encryptionKey,
        object.subarray(0, 16),
      );
      // Counter mode works as a stream without padding, so update gives all of the plain bytes and
      // no call of final is needed.
      const plain = decipher.update(object.subarray(16));
      const digest = (algorithm: string) => createHash(algorithm).update(plain).digest("hex");
      expect(digest("sha256")).toBe(sent.digest);
      // The hash that the server holds is that of the plain content, not of the encrypted bytes it
      // stores.
      expect(hashList).toMatchObject([{ hashAlgorithm: "sha1", hash: digest("sha1") }]);
      expect(await workingFiles(ann)).toEqual([]);
    });
  }

  test("a chunk that failed twice passes, each time at a new address", async ({ server, ann }) => {
    let attempts = 0;
    // The first two requests get a 500 and the third goes through, which is the last attempt that
    // a chunk has. Three different paths show that an address isn't used again after a failure.
    server.files.interfere = () => (++attempts < 3 ? { status: 500 } : undefined);
    const sent = await sendNoise(ann, 1000);
    expect(sent.last).toMatchObject({ isSuccessful: true, loaded: 1016 });
    const paths = server.files.requests.map(({ path }) => path);
    expect([paths.length, new Set(paths).size]).toEqual([3, 3]);
  });

  test("a chunk that failed three times ends the upload, and says so", async ({ server, ann }) => {
    let isFirst = true;
    server.files.interfere = () => {
      // Two chunks go up, as 2 MB - 16 and the 16 bytes ahead fill exactly two. One request hangs
      // for a minute while the other chunk fails three times, which makes four requests. The
      // hanging one has to be ended too, or the upload would outlast the failure.
      const interference = isFirst ? { delayMs: 60_000 } : { status: 500 };
      isFirst = false;
      return interference;
    };
    const sent = await sendNoise(ann, 2 * MB - 16);
    // A failure in the end sets isCancel as well as isFailed; a cancel by the user leaves isFailed
    // false, as another test checks. Whoever tells the two apart has to look at isFailed.
    expect(sent).toMatchObject({ record: undefined, last: { isFailed: true, isCancel: true } });
    expect(server.files.requests).toHaveLength(4);
    expect(server.asked("fileUploadConfirm")).toEqual([]);
    expect(await workingFiles(ann)).toEqual([]);
  });

  test("an upload waits for the network as long as it takes, at every step", async ({
    server,
    ann,
  }) => {
    // The page's clock runs ten times as fast, so that long waits pass quickly. It is set before
    // the reload, and the sign-in made by the hook has to be repeated after it.
    await setClock(ann, { speed: 10 });
    await ann.page.reload();
    await signIn(ann);
    // Takes the time as the phone counts it: 10,000 ms for the phone are one second here, because
    // of the speed set above.
    const awayFor = async (phoneMs: number) => {
      await server.suspend();
      await delay(phoneMs / 10);
      await server.resume();
    };
    // Slows each chunk down, so that the second outage falls into the sending of the chunks and
    // not after it.
    server.files.interfere = () => ({ delayMs: 200 });
    server.interfere("fileUploadConfirm", { lose: true, times: 1 });

    // Not awaited yet, so that the upload begins while the server is away. The second outage
    // starts once a chunk has been asked for.
    const away = awayFor(10_000);
    const sending = sendNoise(ann, 5 * MB);
    await away;
    await expect.poll(() => server.files.requests.length).toBeGreaterThan(0);
    await awayFor(10_000);
    expect((await sending).last).toMatchObject({ isSuccessful: true });
    // The first request to confirm was lost, so a second one had to follow for the upload to
    // succeed.
    expect(server.asked("fileUploadConfirm")).toHaveLength(2);
  });

  test("a file that is there has arrived, though the answer got lost", async ({ server, ann }) => {
    server.interfere("fileUploadConfirm", { drop: true, times: 2 }); // the browser asks again by itself
    const { record, digest, last } = await sendNoise(ann, 1000);
    expect(last).toMatchObject({ isSuccessful: true });
    const file = dto.decode(dto.FileSchema, record ?? new Uint8Array());
    // Fetching the file back proves that the record is of use, although no answer to the
    // confirmation has come through.
    expect(await fetchFile(ann, file)).toMatchObject({ digest });
  });

  // The first refusal comes before any chunk is sent, the second when all of them are there.
  // Either way no record may come out, and the transfer must not go on working.
  for (const method of ["fileUploadPrepare", "fileUploadConfirm"] as const) {
    test(`an upload fails when the server refuses ${method}`, async ({ server, ann }) => {
      server.interfere(method, { fail: 50000000 });
      const sent = await sendNoise(ann, 1000);
      expect(sent).toMatchObject({ record: undefined, last: { isFailed: true, isWorking: false } });
    });
  }

  test("a pause interrupts and is no failure, however often", async ({ server, ann }) => {
    server.files.interfere = () => ({ delayMs: 60_000 });
    const sending = sendNoise(ann, 1000);
    // Three failures end an upload, so four interruptions show that a pause isn't counted as one.
    for (let count = 1; count <= 4; count++) {
      await expect.poll(() => server.files.requests.length).toBe(count);
      await steer(ann, "pause");
      // Leaves time for a request that shouldn't come: a paused upload must not try again by
      // itself.
      await delay(200);
      expect(server.files.requests).toHaveLength(count);
      // Lifted before the last resume, as the fifth request would otherwise hang for a minute like
      // those before it.
      if (count === 4) server.files.interfere = () => undefined;
      await steer(ann, "resume");
    }
    expect((await sending).last).toMatchObject({ isSuccessful: true, loaded: 1016 });
  });

  test("a chunk waits for its connection as long as it takes", async ({ server, ann }) => {
    await setClock(ann, { speed: 10 });
    await ann.page.reload();
    await signIn(ann);
    // Holds back the address of the chunk until the browser's connections are taken, so that the
    // chunk itself has to queue for one.
    const { until, goOn } = heldUp();
    server.interfere("fileUploadUrlGet", { until });
    const sending = sendNoise(ann, 1000);
    await expect.poll(() => server.asked("fileUploadUrlGet")).toHaveLength(1);

    // Holds up the plain fetches below but not the upload. Five real seconds are fifty on the
    // page's clock, long enough for a time limit that wrongly counted the wait for a connection.
    server.files.interfere = ({ method }) => (method === "GET" ? { delayMs: 5000 } : undefined);
    await ann.lab((_, url) => {
      // Browsers open no more than this to one server.
      for (let count = 0; count < 6; count++) void fetch(`${url}/files/${count}`);
    }, server.url);
    // All six must have reached the server before the upload may go on; otherwise it could still
    // find a free connection.
    await expect.poll(() => server.files.requests.length).toBe(6);
    goOn();
    expect((await sending).last).toMatchObject({ isSuccessful: true });
    // A second request for an address would mean that the wait had been taken for a failed
    // attempt.
    expect(server.asked("fileUploadUrlGet")).toHaveLength(1);
  });

  test("many begin a few at a time, in their order, and those for a chat don't wait for the drive", async ({
    server,
    ann,
  }) => {
    server.files.interfere = () => ({ delayMs: 60_000 });
    const begun = () => {
      const names = server.asked("fileUploadPrepare").map(({ filename }) => filename);
      return names.sort().join(" "); // each had to wait for a thread of its own
    };
    // The tasks are kept on the page's global object, since the calls that steer them later run as
    // separate functions and share no variables with this one. The promise stays open until all
    // twelve uploads have ended.
    const arrived = ann.lab(async ({ transfer }) => {
      const tasks: TransferTask[] = [];
      Object.assign(globalThis, { tasks });
      const onInit = (task: TransferTask) => void tasks.push(task);
      const names = Array.from("abcdefghijkl");
      const sending = names.map((name) =>
        transfer.fileUpload(new File([name], name), { onInit, road: "drive" }),
      );
      return (await Promise.all(sending)).map((file) => file?.filename);
    });
    // Hides the outer function of this name on purpose of the test's own tasks: the index is the
    // place in the order in which onInit was called, so 0 is "a" and 6 is "g".
    const steer = (index: number, what: keyof TransferTask) =>
      ann.lab(
        (_, { index, what }) => {
          const { tasks } = globalThis as unknown as { tasks: TransferTask[] };
          tasks[index]?.[what]();
        },
        { index, what },
      );
    await expect.poll(begun).toBe("a b c d e f");
    // With "g" cancelled and "h" paused while they wait, the pause of "a" frees one place, and the
    // first that can take it is "i".
    await steer(6, "cancel");
    await steer(7, "pause");
    await steer(0, "pause");
    await expect.poll(begun).toBe("a b c d e f i");
    await steer(7, "resume");
    await steer(0, "resume");
    // "h" and "a" are ready again but find six others at work, so neither begins. The noise isn't
    // sent on the drive's road and begins nonetheless.
    const noise = sendNoise(ann, 10);
    await expect.poll(begun).toBe("a b c d e f i noise.bin");

    server.files.interfere = () => undefined;
    for (let index = 0; index < 12; index++) {
      await steer(index, "pause"); // which also ends the requests that would never be answered
      await steer(index, "resume");
    }
    // The noise isn't among the tasks, so its hanging request has to be ended through the page's
    // general steering.
    await ann.lab(({ transfer }) => {
      transfer.steer("pause");
      transfer.steer("resume");
    });
    expect((await noise).last).toMatchObject({ isSuccessful: true });
    // Results keep the order of the names. "g" stays undefined, as the resume in the loop doesn't
    // revive what was cancelled.
    expect(await arrived).toEqual([...Array.from("abcdef"), undefined, ...Array.from("hijkl")]);
  });

  test("pictures for which someone waits are given up once none of them moves", async ({
    server,
    ann,
  }) => {
    await setClock(ann, { speed: 10 });
    await ann.page.reload();
    await signIn(ann);
    const send = () =>
      ann.lab(async ({ transfer }) => {
        const pictures = [transfer.paint(50, 50), transfer.paint(60, 60), transfer.paint(70, 70)];
        const ready = pictures.map(async (picture) => transfer.imageCompress(await picture));
        return (await transfer.imagesUpload(await Promise.all(ready))).map(Boolean);
      });
    // Together they take longer than the fifteen seconds in which something has to move.
    let count = 0;
    // On the fast clock the delays of 600, 1200 and 1800 ms are 6, 12 and 18 seconds. The last
    // picture arrives after more than fifteen, but something moves every six, so none is given up.
    server.files.interfere = () => ({ delayMs: 600 * ++count });
    expect(await send()).toEqual([true, true, true]);

    await ann.lab(({ transfer }) => transfer.transferReset());
    // With the server away nothing moves at all, and the wait has to end with no picture sent.
    await server.suspend();
    expect(await send()).toEqual([false, false, false]);
  });

  test("a cancel counts from the first moment", async ({ server, ann }) => {
    // The cancel falls between the first request and its answer. It has to be remembered when the
    // answer comes, and no chunk may follow.
    const { until, goOn } = heldUp();
    server.interfere("fileUploadPrepare", { until });
    const sending = sendNoise(ann, 1000);
    await expect.poll(() => server.asked("fileUploadPrepare")).toHaveLength(1);
    await steer(ann, "cancel");
    goOn();
    const { record, last } = await sending;
    expect([record, last.isCancel, last.isFailed]).toEqual([undefined, true, false]);
    expect(server.files.requests).toEqual([]);
  });

  test("what was cancelled goes up when it is wanted again at once", async ({ ann }) => {
    const uris = await ann.lab(async ({ transfer }) => {
      const file = new File(["coffee"], "menu.txt");
      // The cancel and the wait below are timers of equal delay, which fire in the order they were
      // set. If onInit is called before fileUpload returns, the same file is therefore wanted
      // again right after its cancel, while the first upload may still be winding up.
      const first = transfer.fileUpload(file, { onInit: ({ cancel }) => setTimeout(cancel) });
      await new Promise((next) => setTimeout(next));
      return [(await transfer.fileUpload(file))?.uri, (await first)?.uri];
    });
    expect(uris).toEqual([expect.any(String), undefined]);
  });
});

test.describe("downloads", () => {
  test.beforeEach(async ({ ann }) => void (await signIn(ann)));

  test("a broken download goes on where it broke, and is needed only once", async ({
    server,
    ann,
  }) => {
    const { file, digest } = newFile(server, 5000);
    // The first request breaks after 1000 of 5000 bytes, and the one that goes on from there is
    // left alone.
    server.files.interfere = ({ rangeStart }) => (rangeStart ? undefined : { cutAfter: 1000 });
    const first = await fetchFile(ann, file);
    expect(first).toMatchObject({ digest, last: { loaded: 5000, isSuccessful: true } });
    expect(fetchedFrom(server)).toEqual([0, 1000]);

    expect(await fetchFile(ann, file)).toMatchObject({ digest });
    // Still two requests: the second fetch was answered from what the first one had kept.
    expect(server.files.requests).toHaveLength(2);
  });

  test("an encrypted file can break anywhere", async ({ server, ann }) => {
    const sent = await sendNoise(ann, 1000);
    const file = dto.decode(dto.FileSchema, sent.record ?? new Uint8Array());
    const cuts = [7, 16, 33, 1008]; // within the counter, after it, within a block, near the end
    server.files.interfere = ({ rangeStart }) => {
      // Each request runs up to the next cut: from 0 it gets 7 bytes, from 7 it gets 9, from 16 it
      // gets 17, from 33 it gets 975. From 1008 no cut is left, and the last 8 of the 1016 bytes
      // arrive.
      const next = cuts.find((cut) => cut > rangeStart);
      return next ? { cutAfter: next - rangeStart } : undefined;
    };
    expect(await fetchFile(ann, file)).toMatchObject({ digest: sent.digest });
    expect(fetchedFrom(server)).toEqual([0, ...cuts]);
  });

  test("a server that ignores ranges spoils nothing", async ({ server, ann }) => {
    const { file, digest } = newFile(server, 5000);
    // The request for the rest is answered with the whole file. The 1000 bytes that are there
    // already must not end up in it twice, which the digest would show.
    server.files.interfere = ({ rangeStart }) =>
      rangeStart ? { ignoreRange: true } : { cutAfter: 1000 };
    expect(await fetchFile(ann, file)).toMatchObject({ digest });
  });

  // The server's file is the same in both cases and the record is wrong: once its hash doesn't fit
  // the content, once it promises 4000 bytes where 5000 come.
  for (const { fault, change } of [
    {
      fault: "another content",
      change: {
        hashList: [dto.make(dto.HashSchema, { hashAlgorithm: "md5", hash: "0".repeat(32) })],
      },
    },
    { fault: "too much", change: { size: 4000n } },
  ]) {
    test(`a file with ${fault} is refused, and not kept`, async ({ server, ann }) => {
      const { file, digest } = newFile(server, 5000);
      const wrong = dto.change(file, change);
      const got = await fetchFile(ann, wrong);
      expect(got).toMatchObject({ digest: undefined, last: { isFailed: true } });
      await fetchFile(ann, wrong);
      // Both attempts began at the first byte, so nothing of the refused content was reused, and
      // neither was repeated by itself. The right record then still gets the file.
      expect(fetchedFrom(server)).toEqual([0, 0]);
      expect(await fetchFile(ann, file)).toMatchObject({ digest });
    });
  }

  test("a download that was paused goes on where it was, a cancelled one leaves nothing", async ({
    server,
    ann,
  }) => {
    const stopInTheMiddle = async (file: dto.File, what: "pause" | "cancel") => {
      const begun = server.files.requests.length;
      // The first request breaks after 256 KB and the one that continues hangs, so the stop meets
      // a download that has a part of the file and waits for more.
      server.files.interfere = ({ rangeStart }) =>
        rangeStart ? { delayMs: 60_000 } : { cutAfter: 256 * KB };
      const result = fetchFile(ann, file);
      await expect.poll(() => server.files.requests.length).toBe(begun + 2);
      await steer(ann, what);
      server.files.interfere = () => undefined;
      // Wrapped in an object, because an async function waits for a promise that it returns. The
      // paused download ends only after the resume, which would then never be reached.
      return { result };
    };
    const { file, digest } = newFile(server, 5 * MB);
    const cancelled = await (await stopInTheMiddle(file, "cancel")).result;
    expect(cancelled).toMatchObject({
      digest: undefined,
      last: { isCancel: true, isFailed: false },
    });

    const paused = await stopInTheMiddle(file, "pause");
    await steer(ann, "resume");
    expect(await paused.result).toMatchObject({ digest, last: { isSuccessful: true } });

    // Fetch and cancel happen in one call within the page, so that no answer can come between
    // them. The cancel counts even though the complete file has been kept.
    const again = await ann.lab(({ transfer }, record) => {
      const result = transfer.fetchFile(record);
      transfer.steer("cancel");
      return result;
    }, dto.encode(file));
    expect(again).toMatchObject({ digest: undefined, last: { isCancel: true } });
    expect(await fetchFile(ann, file)).toMatchObject({ digest }); // what was complete before is still there
    // The first two requests belong to the cancelled download. The third starts at zero, so the
    // cancel left no part behind; the fourth is the one that the pause interrupted, and the fifth
    // asks for the same place again.
    const [, , begunAnew, pausedAt, wentOnFrom] = fetchedFrom(server);
    expect(begunAnew).toBe(0);
    expect(pausedAt).toBeGreaterThan(0);
    expect(wentOnFrom).toBe(pausedAt);
  });

  test("while large files are on their way, the server still answers", async ({ server, ann }) => {
    server.files.interfere = () => ({ delayMs: 60_000 });
    // Eight downloads and a large upload want more than the six connections that a browser opens
    // to one server, and every request for a file hangs for a minute.
    const files = Array.from({ length: 8 }, () => dto.encode(newFile(server, MB).file));
    await ann.lab(({ transfer }, files) => {
      for (const file of files) void transfer.fetchFile(file);
      void transfer.sendNoise(20 * 1024 * 1024);
    }, files);
    await expect.poll(() => server.files.requests.length).toBeGreaterThan(3);
    await delay(500); // for more of them, which would take all connections to the server
    // This call passes only if the transfers have left a connection free; its result doesn't
    // matter.
    await ann.lab(({ api }) => api.throwingApiClient.chatListGet({ limit: 1n }));
  });

  test("a download that waits for its turn is cancelled at once", async ({ server, ann }) => {
    server.files.interfere = () => ({ delayMs: 60_000 });
    const files = Array.from({ length: 60 }, () => dto.encode(newFile(server, 100).file));
    let last: unknown;
    // Starts all sixty and hands back the promise of the last one, which is far behind in the
    // queue. The call stays open until that download ends, hence the variable that is polled
    // below.
    void ann
      .lab(({ transfer }, files) => files.map((file) => transfer.fetchFile(file)).at(-1), files)
      .then((result) => {
        last = result?.last;
      });
    await expect.poll(() => server.files.requests.length).toBeGreaterThan(3);
    await steer(ann, "cancel");
    // After half a minute its turn would have come.
    const soon = { timeout: 15_000 };
    await expect.poll(() => last, soon).toMatchObject({ isCancel: true, isFailed: false });
  });

  test("two hundred at once all arrive", async ({ server, ann }) => {
    const files = Array.from({ length: 200 }, () => newFile(server, 100).file);
    const arrived = await ann.lab(async ({ transfer }, records) => {
      const results = await Promise.all(records.map((record) => transfer.fetchFile(record)));
      return results.filter(({ digest }) => digest).length;
    }, files.map(dto.encode));
    expect(arrived).toBe(200);
  });

  test("downloads of one range ask once and share the addresses", async ({ server, ann }) => {
    const { file, digest } = newFile(server, 5000);
    const { until, goOn } = heldUp();
    server.files.interfere = () => {
      // Lets all requests go when the third has come. The downloads must therefore run side by
      // side; one after the other, the first would wait for good.
      if (server.files.requests.length === 3) goOn();
      return { until };
    };
    const results = await ann.lab(
      ({ transfer }, record) => Promise.all([1, 2, 3].map(() => transfer.fetchFile(record))),
      dto.encode(file),
    );
    expect(results).toMatchObject([{ digest }, { digest }, { digest }]);
    expect(server.asked("fileDownloadUrlGet")).toHaveLength(1);
    const mirrors = server.files.requests.map(({ path }) => path.split("/")[2]);
    // The third piece of the path tells the mirror. With two addresses for three downloads, one
    // address serves two of them.
    expect(mirrors.sort()).toEqual(["a", "a", "b"]);
  });

  test("a download goes on after the page was loaded anew", async ({ server, ann }) => {
    const { file, digest } = newFile(server, 5 * MB);
    server.files.interfere = ({ rangeStart }) =>
      rangeStart ? { delayMs: 60_000 } : { cutAfter: 256 * KB };
    const interrupted = fetchFile(ann, file).catch(() => {}); // its page is gone
    // The second request shows that the first has broken and that a part was kept, from which the
    // reloaded page can go on.
    await expect.poll(() => server.files.requests.length).toBe(2);
    await ann.page.reload();
    await interrupted;

    server.files.interfere = () => undefined;
    await signIn(ann);
    expect(await fetchFile(ann, file)).toMatchObject({ digest, last: { loaded: 5 * MB } });
    // The reloaded page asks from exactly the place where the old one had stopped, so the part
    // outlived its page.
    const [, brokeAt, wentOnFrom] = fetchedFrom(server);
    expect(brokeAt).toBeGreaterThan(0);
    expect(wentOnFrom).toBe(brokeAt);
  });

  test("whatever fails now and then, the same bytes arrive", async ({ server, ann }) => {
    let count = 0;
    server.files.interfere = () => {
      count++;
      // Requests 5, 15, 25 fail outright, and 10, 20, 30 break after 300 KB. The count runs on
      // through the upload and the downloads, and two faults are at least five requests apart, so
      // one attempt more can succeed.
      return count % 10 === 5
        ? { status: 503 }
        : count % 10 === 0
          ? { cutAfter: 300 * KB }
          : undefined;
    };
    const sent = await sendNoise(ann, 30 * MB);
    const file = dto.decode(dto.FileSchema, sent.record ?? new Uint8Array());
    for (let download = 0; download < 4; download++) {
      expect(await fetchFile(ann, file)).toMatchObject({ digest: sent.digest });
    }
  });

  test("a saved file gets a free name in the folder, and the user gets the file", async ({
    server,
    ann,
  }) => {
    const save = async (name: string) => {
      const { file } = newFile(server, 100, name);
      // Listened for before the fetch begins, as the event could otherwise pass unnoticed. It
      // isn't awaited until the file has been saved.
      const handedOver = ann.page.waitForEvent("download");
      const { name: savedAs } = await fetchFile(ann, file, { saveToFile: true });
      expect((await handedOver).suggestedFilename()).toBe(savedAs);
      return savedAs;
    };
    expect(await save("a.txt")).toBe("a.txt");
    // The number goes before the extension and counts up while the name is taken. Of a name with
    // folders in it, as in the last case, the final part alone remains.
    expect(await save("a.txt")).toBe("a (1).txt");
    expect(await save("a.txt")).toBe("a (2).txt");
    expect(await save("../../x.txt")).toBe("x.txt");
    const names = await ann.lab(async ({ transfer }) =>
      transfer.namesIn(await transfer.openFolder("download")),
    );
    // Sorting puts "a (1).txt" before "a.txt", since a space comes before a dot.
    expect(names.sort()).toEqual(["a (1).txt", "a (2).txt", "a.txt", "x.txt"]);
  });

  test("of many saved at once the user gets every one", async ({ server, ann }) => {
    let handedOver = 0;
    ann.page.on("download", () => handedOver++);
    const files = Array.from({ length: 15 }, () => dto.encode(newFile(server, 100).file));
    await ann.lab(async ({ transfer }, files) => {
      await Promise.all(files.map((file) => transfer.fetchFile(file, { saveToFile: true })));
    }, files);
    // Polled, because the browser may report a download after the page has finished saving.
    await expect.poll(() => handedOver).toBe(15);
  });

  test("a dead picture is given up, a lost network isn't", async ({ server, ann }) => {
    await setClock(ann, { speed: 10 });
    await ann.page.reload();
    await signIn(ann);
    const { file, digest } = newFile(server, 100);
    server.files.interfere = () => ({ status: 404 });
    expect(await fetchFile(ann, file)).toMatchObject({
      digest: undefined,
      last: { isFailed: true },
    });
    // A file that the server says isn't there is asked for ten times, then the download fails. The
    // fast clock shortens the waits between the attempts.
    expect(server.files.requests).toHaveLength(10);

    // Connections now break before any byte has come. More than twenty requests in all means more
    // than ten for this download, past the number at which the missing file was given up.
    server.files.interfere = () => ({ cutAfter: 0 });
    const waiting = fetchFile(ann, file);
    await expect.poll(() => server.files.requests.length).toBeGreaterThan(20);
    server.files.interfere = () => undefined;
    expect(await waiting).toMatchObject({ digest });
  });
});

test("whoever wants a file gets the same copy of it, until the member signs out", async ({
  server,
  ann,
}) => {
  await signIn(ann);
  const { file } = newFile(server, 100);
  // Asks twice at the same moment, so that the second request has to join the first rather than
  // start a download of its own.
  const copies = () =>
    ann.lab(async ({ transfer, dto }, record) => {
      const file = dto.decode(dto.FileSchema, record);
      const copies = [transfer.downloadToTempFile(file), transfer.downloadToTempFile(file)];
      return (await Promise.all(copies)).map((copy) => copy?.url);
    }, dto.encode(file));

  // Begins with a refusal to show that a failure isn't kept as the answer: once it is lifted, the
  // next request has to try again.
  server.interfere("fileDownloadUrlGet", { fail: 50000000 });
  expect(await copies()).toEqual([undefined, undefined]);
  server.interfere("fileDownloadUrlGet", {});
  const [url, sameUrl] = await copies();
  expect(url).toBeTruthy();
  expect(sameUrl).toBe(url);
  expect(server.files.requests).toHaveLength(1);

  const textAt = (url = "") => ann.lab(async (_, url) => (await fetch(url)).text(), url);
  // The copy's file disappears underneath the page. The address handed out before is of no use
  // then, so the next request has to lead to a file that can be read.
  await ann.lab(async () => {
    const root = await navigator.storage.getDirectory();
    await root.removeEntry("runs", { recursive: true }); // as a device short of space may do
  });
  const [another] = await copies();
  expect(await textAt(another)).toContain("a.txt");

  // After the reset a copy must be readable again; whether its address is a new one isn't checked
  // here.
  await ann.lab(({ transfer }) => transfer.transferReset());
  const [last] = await copies();
  expect(await textAt(last)).toContain("a.txt");
});

test.describe("file workers", () => {
  test.beforeEach(async ({ ann }) => void (await signIn(ann)));

  test("are made when they are needed, sixteen at most", async ({ server, ann }) => {
    // Counted first, as the page may have workers of other kinds.
    const before = ann.page.workers().length;
    await sendNoise(ann, 100);
    expect(ann.page.workers()).toHaveLength(before + 1);
    // With the upload these are eighteen transfers, one after the other, and they leave sixteen
    // workers, not eighteen.
    for (let count = 0; count < 17; count++) await fetchFile(ann, newFile(server, 100).file);
    expect(ann.page.workers()).toHaveLength(before + 16);
  });

  test("wait with their transfers for a script that is missing, and fail whatever else is wanted", async ({
    server,
    ann,
  }) => {
    await ann.lab(() => {
      const { Worker } = globalThis;
      let begun = 0;
      // The first three workers that the page makes get a script that doesn't exist, and later
      // ones the right one. It has to be in place before the first transfer, while no file worker
      // has been made.
      globalThis.Worker = class extends Worker {
        constructor(url: string | URL, options?: WorkerOptions) {
          super(++begun < 4 ? "/missing.js" : url, options);
        }
      };
    });
    const picture = ann.lab(async ({ transfer }) =>
      transfer.imagePrepare(await transfer.paint(9, 9)).catch(String),
    );
    expect(await picture, "it mustn't pass for one that can't be read").toContain("Error");
    const cancelled = ann.lab(async ({ transfer }) => {
      const result = transfer.sendNoise(100);
      // Gives the transfer time to meet the missing script, so that the cancel finds it waiting.
      // It must neither have failed by then nor ask the server for anything.
      await new Promise((done) => setTimeout(done, 500));
      transfer.steer("cancel");
      return (await result).last.isCancel;
    });
    expect(await cancelled).toBe(true);
    expect(await sendNoise(ann, 100)).toMatchObject({ last: { isSuccessful: true } });
    // The one request is from the last upload; the cancelled one didn't get that far.
    expect(server.asked("fileUploadPrepare")).toHaveLength(1);
  });

  test("fail their transfers when they are ended", async ({ server, ann }) => {
    server.files.interfere = () => ({ delayMs: 60_000 });
    const sending = sendNoise(ann, 100);
    await expect.poll(() => server.files.requests.length).toBe(1);
    // Ends the workers in the middle of a request. The transfer has to be told, or its promise
    // would stay open; the next upload needs a new worker.
    await ann.lab(({ transfer }) => transfer.transferReset());
    expect(await sending).toMatchObject({ record: undefined, last: { isFailed: true } });

    server.files.interfere = () => undefined;
    expect(await sendNoise(ann, 100)).toMatchObject({ last: { isSuccessful: true } });
  });

  test("do without helpers whose script is missing", async ({ ann }) => {
    // Runs in workers as well as in the page, and a worker has no document. So the page's own
    // workers load as usual, while those that a worker makes itself get a script that is missing.
    await ann.prepare(`
      if (!globalThis.document) {
        const { Worker } = globalThis;
        globalThis.Worker = class extends Worker {
          constructor(_, options) { super("/missing.js", options); }
        };
      }`);
    // The script takes effect when the page loads, so the page is loaded again and signed in anew.
    await ann.page.reload();
    await signIn(ann);
    const sent = await sendNoise(ann, 17 * MB);
    expect(sent.last).toMatchObject({ isSuccessful: true });
    const file = dto.decode(dto.FileSchema, sent.record ?? new Uint8Array());
    expect(await fetchFile(ann, file)).toMatchObject({ digest: sent.digest });
  });
});

test("a start removes what closed tabs have left, and nothing else", async ({ server, ann }) => {
  const record = dto.encode(newFile(server, 100).file);
  // Opens in the same browser context, so the tab shares its stored files with Ann's first one.
  const anotherTab = () => Phone.of("ann", ann.context, server);
  const keepCopy = async (tab: Phone) => {
    await signIn(tab);
    return tab.lab(async ({ transfer, dto }, record) => {
      const copy = await transfer.downloadToTempFile(dto.decode(dto.FileSchema, record));
      return copy?.url ?? "";
    }, record);
  };
  const start = (tab: Phone) => tab.lab(({ transfer }) => transfer.transferReset());
  const folders = (tab: Phone) =>
    tab.lab(async ({ transfer }) => transfer.namesIn(await transfer.openFolder("runs")));

  const closed = await anotherTab();
  const url = await keepCopy(ann);
  await keepCopy(closed);
  // One folder for each tab, although both have asked for the same file.
  expect(await folders(ann)).toHaveLength(2);
  await closed.page.close();
  // A third tab does the clearing. It has to tell the folder of the closed tab from Ann's, which
  // is still in use.
  await start(await anotherTab());
  expect(await folders(ann)).toHaveLength(1);
  // The copy can still be read, so the folder that was left is the right one.
  expect(await ann.lab(async (_, url) => (await fetch(url)).text(), url)).toContain("a.txt");

  // A reset in Ann's own tab removes her folder as well, though the tab is open.
  await start(ann);
  expect(await folders(ann)).toEqual([]);
});
