/** The road of ordinary calls: one POST for each sealed request. */
import type { IncomingMessage, ServerResponse } from "node:http";
import { type OpenedRequest, openRequest, sealResponse } from "./envelope";
import type { Switchboard } from "./switchboard";

const maxBodySize = 16 * 1024 * 1024;

export async function answerGateway(
  request: IncomingMessage,
  response: ServerResponse,
  switchboard: Switchboard,
): Promise<void> {
  const body = await bodyOf(request);
  if (!body) return end(response, 413, "the request is too large");

  let opened: OpenedRequest;
  try {
    opened = openRequest(body);
  } catch {
    return end(response, 400, "the request is no intact envelope");
  }
  const answer = await switchboard.answer(opened, "http");
  if (!answer) return void response.destroy();
  response.setHeader("Content-Type", "application/octet-stream");
  response.end(sealResponse(answer, opened.sessionKey));
}

function end(response: ServerResponse, status: number, reason: string): void {
  response.writeHead(status, { "Content-Type": "text/plain" }).end(reason);
}

async function bodyOf(request: IncomingMessage): Promise<Buffer | undefined> {
  const parts: Buffer[] = [];
  let size = 0;
  // To its end, however long it is: else the next request on this connection waits forever.
  for await (const part of request) {
    size += part.length;
    if (size <= maxBodySize) parts.push(part);
  }
  return size <= maxBodySize ? Buffer.concat(parts) : undefined;
}
