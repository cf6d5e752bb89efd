import type { WebSocket } from "ws";
import * as dto from "~/dto";
import { type OpenedRequest, openRequest, sealResponse } from "./envelope";
import type { Switchboard } from "./switchboard";

/** The first requests of the two kinds of sockets. */
const greetings: readonly dto.ContentType[] = [
  dto.ContentType.CLIENT_CONNECTION_ESTABLISH,
  dto.ContentType.RTC_SIGNAL_ESTABLISH,
];

/** An open socket. Requests come in over it, and the server also speaks by itself. */
export class Line {
  /** Of the first request; it seals what the server says by itself. */
  private key?: Buffer;
  /** That waits here until the first request is answered: the client would overlook it. */
  private readonly held: dto.Response[] = [];

  constructor(
    readonly socket: WebSocket,
    private readonly switchboard: Switchboard,
    answer: (request: OpenedRequest) => Promise<dto.Response | undefined>,
  ) {
    // A "close" always follows.
    socket.on("error", () => {});
    socket.on("message", (frame, isBinary) => {
      this.take(frame as Buffer, isBinary, answer).catch(() => {
        socket.close(1007, "a frame that is no intact envelope");
      });
    });
  }

  say(response: dto.Response): void {
    this.held.push(response);
    this.flush();
  }

  private async take(
    frame: Buffer,
    isBinary: boolean,
    answer: (request: OpenedRequest) => Promise<dto.Response | undefined>,
  ): Promise<void> {
    if (!isBinary) throw new Error("text frames carry no envelopes");
    const request = openRequest(frame);
    const response = await answer(request);
    if (!response) return;
    this.socket.send(sealResponse(response, request.sessionKey, request.reqId));
    if (!greetings.includes(response.contentType)) return;
    this.key = request.sessionKey;
    this.flush();
  }

  private flush(): void {
    const { key, held, socket } = this;
    if (!key) return;
    this.switchboard.whenSpeaking(() => {
      for (const response of held.splice(0)) socket.send(sealResponse(response, key));
    });
  }
}
