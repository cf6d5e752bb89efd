/** The plain HTTP on which the contents of files travel. */
import { once } from "node:events";
import type { IncomingMessage, ServerResponse } from "node:http";
import { setTimeout as delay } from "node:timers/promises";
import { type FileStore, partsFrom, sizeOf } from "../world/files";

export interface FileRequest {
  readonly method: "GET" | "PUT";
  readonly path: string;
  /** First byte wanted of a file. */
  readonly rangeStart: number;
}

/** What a test does to one request. */
export interface FileInterference {
  readonly delayMs?: number;
  /** Answers with this status and nothing else. */
  readonly status?: number;
  /** Loses the connection after so many bytes of the answer. */
  readonly cutAfter?: number;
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
    const [, start = "0"] = /^bytes=(\d+)-/.exec(incoming.headers.range ?? "") ?? [];
    const request = { method, path, rangeStart: Number(start) } as const;
    this.requests.push(request);

    const interference = this.interfere(request) ?? {};
    if (interference.delayMs) await delay(interference.delayMs);
    if (interference.status) return void response.writeHead(interference.status).end();
    const name = path.split("/").at(-1) ?? "";
    if (method === "PUT") await this.receive(name, incoming, response);
    else await this.send(name, request, response, interference);
  }

  private async receive(key: string, body: IncomingMessage, response: ServerResponse) {
    const parts: Uint8Array[] = [];
    for await (const part of body) parts.push(part);
    response.writeHead(this.files.takeChunk(key, parts) ? 200 : 400).end();
  }

  private async send(
    uri: string,
    { rangeStart }: FileRequest,
    response: ServerResponse,
    { ignoreRange, cutAfter = Infinity }: FileInterference,
  ) {
    const stored = this.files.find(uri);
    if (!stored) return void response.writeHead(404).end();
    const start = ignoreRange ? 0 : rangeStart;
    const size = sizeOf(stored.parts);
    response.writeHead(start ? 206 : 200, {
      "Content-Type": "application/octet-stream",
      "Content-Length": size - start,
      "Cache-Control": "no-store",
      ...(start && { "Content-Range": `bytes ${start}-${size - 1}/${size}` }),
    });

    let left = cutAfter;
    for (const part of partsFrom(stored.parts, start)) {
      if (response.destroyed) return;
      const flushed = response.write(part.subarray(0, left));
      left -= part.length;
      if (left <= 0) return void response.socket?.end();
      if (!flushed) await Promise.race([once(response, "drain"), once(response, "close")]);
    }
    response.end();
  }
}
