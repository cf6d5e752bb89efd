/*
 * Measures how fast a 200 MB file goes up and down through the app's own transfer code and how
 * much memory that takes, next to bare fetches of as many bytes. Within a round the order is
 * fixed: the app's upload yields the uri, and the server's record found by it feeds the bare
 * upload and both downloads. Four runs share one browser and collect a rate and a memory peak per
 * move. The medians are yielded after the last round.
 */
import * as dto from "~/dto";
import { people } from "../e2e/person";
import type { FileStore } from "../server/world/files";
import { type Bench, type Figure, median } from "./tools/bench";
import type { UserBrowser } from "./tools/user_browser";

const MB = 1024 * 1024;
const size = 200 * MB;
const rounds = 5;

/**
 * A big file on its way up and down, in turns with bare requests for the same bytes. Those neither
 * encrypt nor digest anything, and what they fetch isn't written anywhere.
 */
export default async function* transfer(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const { files } = server.world;
  const browser = await bench.userBrowser(server);
  await begin(browser);

  const [up, down] = [new Runs(browser), new Runs(browser)];
  const [bareUp, bareDown] = [new Runs(browser), new Runs(browser)];
  for (let round = 0; round < rounds; round++) {
    const uri = await up.add(async ({ transfer }) => {
      const file = await transfer.fileUpload(await transfer.findFile("bench/noise"));
      return file?.uri ?? "";
    });
    const file = files.find(uri)?.file ?? dto.emptyOf(dto.FileSchema);

    // The address is awaited before add is called, so preparing the upload on the server isn't
    // part of the measured time.
    await bareUp.add(
      async ({ transfer }, url) => {
        const body = await transfer.findFile("bench/noise");
        const { ok } = await fetch(url, { method: "PUT", body });
        if (!ok) throw new Error("the bare upload failed");
      },
      server.url + (await addressForAll(files, file)),
    );

    await down.add(
      async ({ dto, transfer }, record) => {
        // The record comes in as encoded bytes in a plain array, and the page turns it back into a
        // message with its own dto.
        const file = dto.decode(dto.FileSchema, Uint8Array.from(record));
        if (!(await transfer.fileDownloadStart(file).start())) throw new Error("nothing came");
      },
      [...dto.encode(file)],
    );

    await bareDown.add(
      async (_, url) => {
        // Without no-store a later round might be answered from the browser's cache instead of the
        // server.
        const { body } = await fetch(url, { cache: "no-store" });
        // A sink without a write method throws each piece away, so the body is read to its end
        // without being gathered in memory.
        await body?.pipeTo(new WritableStream());
      },
      `${server.url}/files/a/${uri}?${files.pass(uri).query}`,
    );
  }
  yield* figuresOf("upload", up, bareUp);
  yield* figuresOf("download", down, bareDown);
}

function* figuresOf(name: string, runs: Runs, bare: Runs): Iterable<Figure> {
  // The bare median goes along as the floor, so both numbers come from the same rounds.
  yield { name, value: median(runs.rates), floor: median(bare.rates), unit: "MB/s" };
  yield { name: `${name}, memory`, value: median(runs.memories), unit: "MB" };
  yield { name: `${name} by a bare request, memory`, value: median(bare.memories), unit: "MB" };
}

/** Signs in and makes the file. */
function begin(browser: UserBrowser): Promise<void> {
  const account = { handle: `+86${people.ann.phoneNumber}`, password: "demo1234" };
  return browser.lab(
    async ({ session, transfer }, { account, size }) => {
      await session.signIn(account);
      const folder = await transfer.openFolder("bench");
      const file = await folder.getFileHandle("noise", { create: true });
      const writable = await file.createWritable();
      // One call of getRandomValues fills at most 65,536 bytes, so a single block is written
      // repeatedly: 3200 times for 200 MB. The size must be a multiple of the block, or the file
      // gets longer than size.
      const noise = crypto.getRandomValues(new Uint8Array(65_536));
      for (let left = size; left > 0; left -= noise.length) await writable.write(noise);
      await writable.close();
    },
    { account, size },
  );
}

/** Takes the whole file, unencrypted, as a single chunk. */
async function addressForAll(files: FileStore, { hashList }: dto.File): Promise<string> {
  const { chunkSize } = files;
  // The chunk size belongs to the shared store. It is raised while this upload is prepared and put
  // back below, so that the app's upload in the next round is split as before.
  files.chunkSize = size;
  const { uploadId } = await files.prepare(size);
  const { key } = files.expectChunk(uploadId, { chunkId: 1, size, hash: hashList[0]?.hash ?? "" });
  files.chunkSize = chunkSize;
  return `/files/chunks/${key}`;
}

/** The same move again and again. */
class Runs {
  readonly rates: number[] = [];
  /** The most that each held beyond what was held before. */
  readonly memories: number[] = [];

  constructor(private readonly browser: UserBrowser) {}

  async add<R, A>(...move: Parameters<typeof this.browser.lab<R, A>>): Promise<R> {
    await this.browser.collectGarbage(); // or what the last move left would go during this one
    const before = await this.browser.memory();
    let highest = before;
    // Memory is sampled every 100 ms, so a shorter peak in between can go unseen.
    const watch = setInterval(async () => {
      highest = Math.max(highest, await this.browser.memory());
    }, 100);
    const start = performance.now();
    const result = await this.browser.lab(...move);
    // 200 MB in 4000 ms give 200 / 4000 * 1000 = 50 MB/s.
    this.rates.push((size / MB / (performance.now() - start)) * 1000);
    clearInterval(watch);
    // As the highest starts out as what was held before, this is never negative.
    this.memories.push((highest - before) / MB);
    return result;
  }
}
