import { encodeRequestContent, type Requests, responseOf } from "~/api/procedures";
import { encodeRequest } from "~/api/request";
import type { OpenedResponse } from "~/api/response";
import { SealedSocket } from "~/api/sealed_socket";
import type { Bytes } from "~/base/bytes";
import { serverNowMs } from "~/base/clock";
import { logInfo } from "~/base/log";
import * as dto from "~/dto";
import { apiContext } from "./context";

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

/** One main socket, from opening to its end. */
export class SocketConnection {
  /** Where the server was told the app is on the device. */
  announcedState: dto.ClientConnectionState | undefined;

  private readonly socket: SealedSocket;
  private readonly connectTimer = setTimeout(() => this.end("connect timeout"), CONNECT_TIMEOUT_MS);
  private keepAliveTimers: readonly ReturnType<typeof setInterval>[] = [];
  private isEstablished = false;

  constructor(
    address: string,
    private readonly events: ConnectionEvents,
  ) {
    this.socket = new SealedSocket(address, apiContext().secureInfo, {
      opened: () => this.announce(),
      received: (response) => this.receive(response),
      ended: () => this.end("ended"),
    });
  }

  /** Fails when the answer takes too long, and at once when the socket ends. */
  send(operation: keyof Requests, content: Bytes): Promise<OpenedResponse> {
    return this.socket.ask(encodeRequest(operation, content), SEND_TIMEOUT_MS);
  }

  ping(): Promise<unknown> {
    const timestamp = BigInt(serverNowMs());
    return this.send("pingPong", encodeRequestContent("pingPong", { timestamp }));
  }

  close(): void {
    clearTimeout(this.connectTimer);
    this.keepAliveTimers.forEach(clearInterval);
    this.socket.close();
  }

  private end(reason: string): void {
    logInfo(`[WebSocket] ${reason}`);
    this.close();
    this.events.ended();
  }

  private announce(): void {
    const { clientConnectionState: connectionState, deviceInfo, clientInfo, env } = apiContext();
    this.announcedState = connectionState;
    const content = encodeRequestContent("clientConnectionEstablish", { connectionState });
    const sender = { deviceInfo, clientInfo, env };
    this.socket.greet(encodeRequest("clientConnectionEstablish", content, sender));
  }

  private keepAlive(): void {
    const ping = () => this.ping().catch((error) => logInfo(`[WebSocket] no ping: ${error}`));
    const checkSilence = () => {
      const silentMs = Date.now() - this.socket.lastReceivedAt;
      if (silentMs > SILENCE_LIMIT_MS) this.end("the server is silent");
    };
    this.keepAliveTimers = [
      setInterval(ping, PING_INTERVAL_MS),
      setInterval(checkSilence, SILENCE_CHECK_INTERVAL_MS),
    ];
  }

  private receive(response: OpenedResponse): void {
    if (this.isEstablished) {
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
