import { RequestEnvelope } from "~/api/envelope";
import { encodeRequestContent, type Requests, responseOf } from "~/api/procedures";
import { encodeRequest } from "~/api/request";
import type { Bytes } from "~/base/bytes";
import { serverNowMs } from "~/base/clock";
import { logError, logInfo } from "~/base/log";
import { inOrder } from "~/base/ordered";
import * as dto from "~/dto";
import { apiContext } from "./context";
import { type OpenedResponse, readResponse } from "./response";

const CONNECT_TIMEOUT_MS = 5_000;
const SEND_TIMEOUT_MS = 10_000;
const PING_INTERVAL_MS = 20_000;
const SILENCE_CHECK_INTERVAL_MS = 10_000;
const SILENCE_LIMIT_MS = 40_000;

interface ConnectionEvents {
  /** The server knows who we are: from now on both sides may speak. */
  established(answer: dto.ClientConnectionEstablishResp | undefined): void;
  /** All that the server says, in its order. Answers went to their callers before. */
  received(response: OpenedResponse): void;
  /** It never came to life, or it is over. */
  ended(): void;
}

interface PendingWsRequest {
  readonly envelope: RequestEnvelope;
  complete(response: OpenedResponse): void;
  fail(error: Error): void;
}

interface IncomingFrame {
  readonly response: OpenedResponse;
  readonly request: PendingWsRequest | undefined;
}

/**
 * One socket, from opening to its end. Nothing that happens to it after `close` is heard, so that it
 * can't disturb its successor.
 */
export class SocketConnection {
  /** Where the server was told the app is on the device. */
  announcedState: dto.ClientConnectionState | undefined;

  private readonly socket: WebSocket;
  /** Seals the first request, and opens all that answers none. */
  private readonly envelope = new RequestEnvelope(apiContext().secureInfo);
  private readonly pending = new Map<string, PendingWsRequest>();
  private readonly connectTimer = setTimeout(() => this.end("connect timeout"), CONNECT_TIMEOUT_MS);
  private keepAliveTimers: readonly ReturnType<typeof setInterval>[] = [];
  private lastReceivedAt = 0;
  private lastReqId = 0;
  private isEstablished = false;
  private isOver = false;

  // Sealing and opening take their time, but nothing may overtake what came before it.
  private readonly transmit = inOrder<Bytes>(
    (frame) => this.socket.send(frame),
    (error) => logError("[WebSocket] a request was not sent", error),
  );
  private readonly receive = inOrder<IncomingFrame | "the end">(
    (frame) => (frame === "the end" ? this.end("ended") : this.handle(frame)),
    (error) => logError("[WebSocket] a frame was dropped", error),
  );

  constructor(
    address: string,
    private readonly events: ConnectionEvents,
  ) {
    this.socket = new WebSocket(address);
    this.socket.binaryType = "arraybuffer";
    this.socket.onopen = () => this.announce();
    this.socket.onmessage = ({ data }) => this.receive(this.open(data));
    this.socket.onclose = () => this.receive(Promise.resolve("the end" as const));
  }

  /** Fails when the answer takes too long, and at once when the socket ends. */
  send(operation: keyof Requests, content: Bytes): Promise<OpenedResponse> {
    const envelope = new RequestEnvelope(apiContext().secureInfo);
    const reqId = this.nextReqId();
    const answer = new Promise<OpenedResponse>((complete, fail) => {
      this.pending.set(reqId, { envelope, complete, fail });
      setTimeout(() => fail(new Error("send timeout")), SEND_TIMEOUT_MS);
    });
    this.transmit(envelope.sealRequest(encodeRequest(operation, content), reqId));
    return answer.finally(() => this.pending.delete(reqId));
  }

  ping(): Promise<unknown> {
    const timestamp = BigInt(serverNowMs());
    return this.send("pingPong", encodeRequestContent("pingPong", { timestamp }));
  }

  close(): void {
    this.isOver = true;
    clearTimeout(this.connectTimer);
    this.keepAliveTimers.forEach(clearInterval);
    this.socket.close();
    for (const request of this.pending.values()) request.fail(new Error("socket closed"));
  }

  private end(reason: string): void {
    if (this.isOver) return;
    logInfo(`[WebSocket] ${reason}`);
    this.close();
    this.events.ended();
  }

  private announce(): void {
    const { clientConnectionState: connectionState, deviceInfo, clientInfo, env } = apiContext();
    this.announcedState = connectionState;
    const request = encodeRequest(
      "clientConnectionEstablish",
      encodeRequestContent("clientConnectionEstablish", { connectionState }),
      { deviceInfo, clientInfo, env },
    );
    this.transmit(this.envelope.sealRequest(request, this.nextReqId()));
  }

  private keepAlive(): void {
    const ping = () => this.ping().catch((error) => logInfo(`[WebSocket] no ping: ${error}`));
    const checkSilence = () => {
      if (Date.now() - this.lastReceivedAt > SILENCE_LIMIT_MS) this.end("the server is silent");
    };
    this.keepAliveTimers = [
      setInterval(ping, PING_INTERVAL_MS),
      setInterval(checkSilence, SILENCE_CHECK_INTERVAL_MS),
    ];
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

  private handle({ request, response }: IncomingFrame): void {
    if (this.isOver) return;
    if (this.isEstablished) {
      request?.complete(response);
      this.events.received(response);
    } else if (response.contentType === dto.ContentType.CLIENT_CONNECTION_ESTABLISH) {
      this.isEstablished = true;
      clearTimeout(this.connectTimer);
      this.keepAlive();
      const answer = dto.decode(dto.ResponseSchema, response.bytes);
      this.events.established(responseOf("clientConnectionEstablish", answer));
    }
  }
}
