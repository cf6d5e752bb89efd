/** The plain HTTP on which the contents of files travel. */
import type { IncomingMessage, ServerResponse } from "node:http";
import { pipeline } from "node:stream/promises";
import { setTimeout as delay } from "node:timers/promises";
import { type FileStore, readFile } from "../world/files";

export interface FileRequest {
  readonly method: "GET" | "PUT";
  readonly path: string;
  /** First byte wanted of a file. */
  readonly rangeStart: number;
  /** The last one wanted; all when not given. */
  readonly rangeEnd?: number;
}

/** What a test does to one request. */
export interface FileInterference {
  readonly delayMs?: number;
  /** Answers once this is over. */
  readonly until?: Promise<void>;
  /** Answers with this status and nothing else. */
  readonly status?: number;
  /** Loses the connection after so many bytes of the answer. */
  readonly cutAfter?: number;
  /** Sends nothing more after so many bytes of the answer, and keeps the connection. */
  readonly stallAfter?: number;
  /** Sends the whole file, whatever part of it was asked for. */
  readonly ignoreRange?: boolean;
}

export class FileTransfers {
  /** In the order of their arrival. */
  readonly requests: FileRequest[] = [];
  /** Asked about each request, for tests to put their own in. */
  interfere: (request: FileRequest) => FileInterference | undefined = () => undefined;

  constructor(private readonly files: FileStore) {}

  async answer(incoming: IncomingMessage, response: ServerResponse): Promise<void> {
    const path = incoming.url ?? "";
    const method = incoming.method === "PUT" ? "PUT" : "GET";
    const [, start = "0", end] = /^bytes=(\d+)-(\d*)$/.exec(incoming.headers.range ?? "") ?? [];
    const rangeEnd = end ? Number(end) : undefined;
    const request = { method, path, rangeStart: Number(start), rangeEnd } as const;
    this.requests.push(request);

    const interference = this.interfere(request) ?? {};
    if (interference.delayMs) await delay(interference.delayMs);
    await interference.until;
    if (interference.status) return void response.writeHead(interference.status).end();
    const [name = "", query = ""] = path.split("/").at(-1)?.split("?") ?? [];
    if (method === "PUT") {
      const taken = await this.files.takeChunk(name, incoming);
      response.writeHead(taken ? 200 : 400).end();
    } else if (this.files.isPassGood(name, query)) {
      await this.send(name, request, response, interference);
    } else {
      response.writeHead(403).end();
    }
  }

  private async send(
    uri: string,
    { rangeStart, rangeEnd }: FileRequest,
    response: ServerResponse,
    { ignoreRange, cutAfter = Infinity, stallAfter = Infinity }: FileInterference,
  ) {
    const stored = this.files.find(uri);
    if (!stored) return void response.writeHead(404).end();
    const { size } = stored;
    const isPart = !ignoreRange && (rangeStart > 0 || rangeEnd !== undefined);
    const start = isPart ? rangeStart : 0;
    const end = Math.min((isPart && rangeEnd) || size - 1, size - 1);
    if (isPart && start > end) {
      return void response.writeHead(416, { "Content-Range": `bytes */${size}` }).end();
    }
    response.writeHead(isPart ? 206 : 200, {
      "Content-Type": "application/octet-stream",
      "Content-Length": end + 1 - start,
      "Cache-Control": "no-store",
      ...(isPart && { "Content-Range": `bytes ${start}-${end}/${size}` }),
    });
    if (size === 0) return void response.end();
    const stopAfter = Math.min(cutAfter, stallAfter);
    if (stopAfter <= end - start) {
      // The headers promise more than this, so the client notices.
      for await (const part of readFile(stored, start, start + stopAfter - 1)) response.write(part);
      if (stopAfter === stallAfter) return;
      if (cutAfter > 0) await delay(300); // a browser drops what its page hasn't read by then
      return void response.socket?.end();
    }
    // A client that goes away is its own business.
    await pipeline(readFile(stored, start, end), response).catch(() => {});
  }
}
