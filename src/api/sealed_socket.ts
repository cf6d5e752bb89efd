import type { Bytes } from "~/base/bytes";
import { logError } from "~/base/log";
import { inOrder } from "~/base/ordered";
import * as dto from "~/dto";
import type { SecureInfo } from "./context";
import { RequestEnvelope } from "./envelope";
import { type OpenedResponse, readResponse } from "./response";

interface SocketEvents {
  opened(): void;
  /** All that the server says, in its order. Answers went to their callers before. */
  received(response: OpenedResponse): void;
  /** It never opened, or the server or the network has ended it. */
  ended(): void;
}

interface PendingRequest {
  readonly envelope: RequestEnvelope;
  complete(response: OpenedResponse): void;
  fail(error: Error): void;
}

interface IncomingFrame {
  readonly response: OpenedResponse;
  readonly request: PendingRequest | undefined;
}

/**
 * A socket on which all is sealed. Nothing that happens to it after `close` is heard, so that it can't
 * disturb its successor.
 */
export class SealedSocket {
  lastReceivedAt = 0;

  private readonly socket: WebSocket;
  /** Seals what nobody waits for an answer to, and opens all that answers nobody. */
  private readonly envelope: RequestEnvelope;
  private readonly pending = new Map<string, PendingRequest>();
  private lastReqId = 0;
  private lastWord?: Bytes;
  private isFinishing = false;
  private isClosed = false;

  // Sealing and opening take their time, but nothing may overtake what came before it.
  private readonly transmit = inOrder<Bytes | "the end">(
    (frame) => (frame === "the end" ? this.socket.close() : this.socket.send(frame)),
    (error) => logError("[WebSocket] a request was not sent", error),
  );
  private readonly receive = inOrder<IncomingFrame | "the end">(
    (frame) => this.handle(frame),
    (error) => logError("[WebSocket] a frame was dropped", error),
  );

  constructor(
    address: string,
    private readonly secureInfo: SecureInfo,
    private readonly events: SocketEvents,
  ) {
    this.envelope = new RequestEnvelope(secureInfo);
    this.socket = new WebSocket(address);
    this.socket.binaryType = "arraybuffer";
    this.socket.onopen = () => this.isFinishing || this.isClosed || this.events.opened();
    this.socket.onmessage = ({ data }) => this.receive(this.open(data));
    this.socket.onclose = () => this.receive(Promise.resolve("the end" as const));
  }

  /** Sends the first request of the socket: its key seals what the server says by itself. */
  greet(request: Bytes): void {
    this.transmit(this.envelope.sealRequest(request, this.nextReqId()));
  }

  /** Sends what has no answer. */
  tell(request: Bytes): void {
    this.transmit(this.envelope.sealRequest(request));
  }

  /** Seals what is to be said when the app ends: by then there is no time for that. */
  async lastWordKeep(request: Bytes): Promise<void> {
    this.lastWord = await this.envelope.sealRequest(request, this.nextReqId());
  }

  lastWordSay(): void {
    if (this.lastWord && this.socket.readyState === WebSocket.OPEN) this.socket.send(this.lastWord);
  }

  /** Fails when the answer takes too long, and at once when the socket ends or has ended. */
  async ask(request: Bytes, timeoutMs: number): Promise<OpenedResponse> {
    if (this.isClosed) throw new Error("socket closed");
    const envelope = new RequestEnvelope(this.secureInfo);
    const reqId = this.nextReqId();
    let timer: ReturnType<typeof setTimeout> | undefined;
    const answer = new Promise<OpenedResponse>((complete, fail) => {
      this.pending.set(reqId, { envelope, complete, fail });
      timer = setTimeout(() => fail(new Error("send timeout")), timeoutMs);
    });
    this.transmit(envelope.sealRequest(request, reqId));
    return answer.finally(() => {
      clearTimeout(timer);
      this.pending.delete(reqId);
      if (this.isFinishing) this.finish();
    });
  }

  close(): void {
    this.abandon();
    this.socket.close();
  }

  /** Tells of nothing more, and closes once all has gone out and the answers are there. */
  finish(): void {
    this.isFinishing = true;
    if (this.pending.size === 0) this.transmit(Promise.resolve("the end" as const));
  }

  private abandon(): void {
    this.isClosed = true;
    for (const request of this.pending.values()) request.fail(new Error("socket closed"));
  }

  private nextReqId(): string {
    return String(++this.lastReqId);
  }

  private async open(frame: ArrayBuffer): Promise<IncomingFrame> {
    this.lastReceivedAt = Date.now();
    const secureResponse = dto.decode(dto.SecureResponseSchema, new Uint8Array(frame));
    const request = this.pending.get(secureResponse.reqId);
    const envelope = request?.envelope ?? this.envelope;
    return { request, response: readResponse(await envelope.openResponse(secureResponse)) };
  }

  private handle(frame: IncomingFrame | "the end"): void {
    if (this.isClosed) return;
    if (frame === "the end") {
      this.abandon();
      if (!this.isFinishing) this.events.ended();
    } else {
      frame.request?.complete(frame.response);
      if (!this.isFinishing) this.events.received(frame.response);
    }
  }
}
