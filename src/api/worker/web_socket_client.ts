import { ConnectionState } from "~/api/context";
import { encoded } from "~/api/messages";
import { encodeRequestContent, type Requests, responseOf } from "~/api/procedures";
import type { OpenedResponse } from "~/api/response";
import type { Bytes } from "~/base/bytes";
import { serverTimeUpdate } from "~/base/clock";
import { delayMs } from "~/base/delay";
import { logInfo } from "~/base/log";
import * as dto from "~/dto";
import { backoffDelay } from "./backoff";
import { apiContext, initialised, serverAddress } from "./context";
import { postWorkerUpdate } from "./port";
import { SocketConnection } from "./socket_connection";
import { checkUserAuth, ensureUserAuth, userAuthExpiresSoon } from "./user_auth";

const PROBE_TIMEOUT_MS = 1_000;
/**
 * Each call that gets lost has another socket opened. Were every new one a success, a single call that the
 * server can't digest would have the phone connect several times a second.
 */
const STEADY_MS = 10_000;

/** Keeps one main socket open to the server for as long as somebody is signed in. */
export class WebSocketClient {
  private connection: SocketConnection | undefined;
  private state = ConnectionState.Disconnected;
  private connecting = false;
  private reconnectTimer: ReturnType<typeof setTimeout> | undefined;
  private reconnectAttempts = 0;
  /** How many sockets in a row were ready and may not have lasted. */
  private readySockets = 0;
  /** When the socket was ready; infinite while it isn't. */
  private connectedAt = Number.POSITIVE_INFINITY;

  /** Opens a new socket in the place of the old one, unless that is under way already. */
  async connect(): Promise<void> {
    if (this.connecting) return;
    this.connecting = true;
    this.cancelReconnect();
    this.connection?.close();
    this.report(ConnectionState.Connecting);
    try {
      await initialised;
      if (userAuthExpiresSoon() && !(await ensureUserAuth())) throw new Error("no usable token");
      this.connection = new SocketConnection(socketAddress(), {
        established: (answer) => this.established(answer),
        received,
        ended: () => {
          // Of a refused token the browser tells no more than of a lost network.
          if (this.connecting) void checkUserAuth();
          this.ended();
        },
      });
    } catch {
      logInfo("[WebSocket] not connected"); // the error may name the address, and so the token
      this.ended();
    }
  }

  /** Connects after a pause that grows until a socket lasts, or at once when there is new hope. */
  reconnect({ atOnce = false } = {}): void {
    if (this.connecting || (this.reconnectTimer && !atOnce)) return;
    this.cancelReconnect();
    const wasSteady = Date.now() - this.connectedAt > STEADY_MS;
    if (atOnce || wasSteady) {
      this.reconnectAttempts = 0;
      this.readySockets = 0;
    }
    this.connectedAt = Number.POSITIVE_INFINITY;
    const delay = atOnce ? 0 : backoffDelay(this.reconnectAttempts);
    this.reconnectAttempts++;
    this.report(ConnectionState.Connecting);
    this.reconnectTimer = setTimeout(() => void this.connect(), delay);
  }

  /** Makes sure of the socket: when it doesn't answer within a second, another takes its place. */
  async probe(): Promise<void> {
    try {
      const tooLate = () => Promise.reject(new Error("too late"));
      await Promise.race([this.openConnection().ping(), delayMs(PROBE_TIMEOUT_MS).then(tooLate)]);
    } catch (error) {
      logInfo(`[WebSocket] probed: ${error}`);
      this.reconnect({ atOnce: true });
    }
  }

  async send(operation: keyof Requests, content: Bytes) {
    return this.openConnection().send(operation, content);
  }

  /** The server learns where the app is on the device. A socket that opens later tells it by itself. */
  tellState(): void {
    const { clientConnectionState: connectionState } = apiContext();
    const content = encodeRequestContent("clientConnectionUpdate", { connectionState });
    this.send("clientConnectionUpdate", content).catch((error) =>
      logInfo(`[WebSocket] state not told: ${error}`),
    );
  }

  private openConnection(): SocketConnection {
    if (this.connection && this.state === ConnectionState.Connected) return this.connection;
    throw new Error("the socket isn't connected");
  }

  private established(establishResp: dto.ClientConnectionEstablishResp | undefined): void {
    this.connecting = false;
    this.connectedAt = Date.now();
    // However long the server was away, that is over.
    this.reconnectAttempts = this.readySockets++;
    this.report(ConnectionState.Connected, establishResp);
    // It may have changed while the server was answering.
    if (this.connection?.announcedState !== apiContext().clientConnectionState) this.tellState();
  }

  private ended(): void {
    this.connecting = false;
    this.connection = undefined;
    if (apiContext().userAuthInfo.userAuthToken) this.reconnect();
    else this.report(ConnectionState.Disconnected); // nobody is signed in any more
  }

  private cancelReconnect(): void {
    clearTimeout(this.reconnectTimer);
    this.reconnectTimer = undefined;
  }

  private report(
    connectionState: ConnectionState,
    establishResp?: dto.ClientConnectionEstablishResp,
  ): void {
    if (connectionState === this.state) return;
    this.state = connectionState;
    postWorkerUpdate(encoded({ type: "ConnectionStateUpdate", connectionState, establishResp }));
  }
}

/** It holds the token: never log it. */
function socketAddress(): string {
  const token = encodeURIComponent(apiContext().userAuthInfo.userAuthToken);
  return `ws${serverAddress().slice("http".length)}/api/v1/ws?token=${token}`;
}

function received({ contentType, bytes }: OpenedResponse): void {
  if (contentType === dto.ContentType.MSG_PUSH_BY_USER) {
    postWorkerUpdate({ type: "PushUpdate", response: bytes });
  } else if (contentType === dto.ContentType.PING_PONG) {
    const serverTimestamp = responseOf(
      "pingPong",
      dto.decode(dto.ResponseSchema, bytes),
    )?.timestamp;
    if (!serverTimestamp) return;
    serverTimeUpdate(Number(serverTimestamp));
    postWorkerUpdate({ type: "ServerClockUpdate", serverTimestamp });
  }
}
