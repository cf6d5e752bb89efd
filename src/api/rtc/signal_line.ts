import { SignalRequest } from "@livekit/protocol";
import { toApiError, unknownError } from "~/api/api_error";
import { type ApiClient, apiClient } from "~/api/client";
import type { AppInfo } from "~/api/context";
import { buildClientInfo, buildDeviceInfo } from "~/api/device_info";
import {
  encodeRequestContent,
  type RemoteProcedure,
  type RequestOf,
  responseOf,
} from "~/api/procedures";
import { encodeRequest } from "~/api/request";
import { accepted, type OpenedResponse } from "~/api/response";
import { SealedSocket } from "~/api/sealed_socket";
import { logError, logInfo } from "~/base/log";
import * as dto from "~/dto";
import { rtcSignalReqFromClient } from "./signal_request";
import { rtcSignalRespToClient } from "./signal_response";

const ANSWER_TIMEOUT_MS = 60_000;
/** What is sealed for later tells its time, and mustn't look old when it is sent. */
const LAST_WORD_INTERVAL_MS = 30_000;

export interface LineEvents {
  /** Lets the phone into its room; asked before each new socket, with how long the server hasn't heard it. */
  token(silentMs?: number): Promise<string>;
  /** What the server says besides the signals for the media client. */
  received(response: dto.Response): void;
}

/**
 * The media client also asks it over HTTP, whenever the network comes or goes and when a socket never opened. Browsers
 * ask no address that names a user, and say nothing of it.
 */
const addressStart = "ws://line@rtc-signal.invalid/";
const lines = new Map<string, SignalLine>();
let lastLine = 0;

// The media client makes its sockets from the global class, a new one each time it reconnects.
globalThis.WebSocket = new Proxy(WebSocket, {
  construct(NativeSocket, args: ConstructorParameters<typeof WebSocket>) {
    const address = String(args[0]);
    if (!address.startsWith(addressStart)) return new NativeSocket(...args);
    const { pathname, searchParams } = new URL(address);
    const line = lines.get(pathname.split("/")[1] ?? "");
    if (!line) throw new Error("the room is closed");
    return line.open(searchParams);
  },
});

/** The way to the server from one room, over one socket after the other. */
export class SignalLine {
  /** The calls of the room, which go over its socket. They fail at once while there is none. */
  readonly calls: ApiClient<never> = apiClient((method, request) => this.call(method, request));
  /** The media client reaches the line by it. */
  readonly address: string;

  private readonly id = String(++lastLine);
  private socket?: SignalSocket;

  constructor(
    private readonly server: AppInfo,
    private readonly rtcRoomId: string,
    private readonly events: LineEvents,
  ) {
    this.address = addressStart + this.id;
    lines.set(this.id, this);
  }

  open(params: URLSearchParams): SignalSocket {
    const { server, rtcRoomId, events, socket } = this;
    socket?.abandon();
    this.socket = new SignalSocket(server, rtcRoomId, events, params, socket?.heardAt);
    return this.socket;
  }

  /** Leaves the room in no time, for an app that ends now. */
  leaveAtOnce(): void {
    this.socket?.leaveAtOnce();
  }

  /** What is under way still goes out. */
  close(): void {
    lines.delete(this.id);
    this.socket?.close();
  }

  private async call<P extends RemoteProcedure>(method: P, request: RequestOf<P>) {
    if (!this.socket) throw unknownError();
    const asked = encodeRequest(method, encodeRequestContent(method, request));
    try {
      const { bytes } = accepted(await this.socket.ask(asked));
      const answer = responseOf(method, dto.decode(dto.ResponseSchema, bytes));
      if (answer) return answer;
      throw new Error(`${method} was answered with something else`);
    } catch (error) {
      logInfo(`${method} failed in the room: ${error}`);
      throw toApiError(error);
    }
  }
}

/**
 * What the media client takes for its socket. It speaks its own language there; over the real socket
 * go the protocol's envelopes.
 */
class SignalSocket extends EventTarget {
  binaryType: BinaryType = "arraybuffer";
  readyState: number = WebSocket.CONNECTING;
  readonly protocol = "";
  readonly extensions = "";
  onopen: ((event: Event) => void) | null = null;
  onmessage: ((event: MessageEvent) => void) | null = null;
  onerror: ((event: Event) => void) | null = null;
  onclose: ((event: CloseEvent) => void) | null = null;

  private sealed?: SealedSocket;
  /** The client wants to know which of its offers an answer is for. The protocol keeps only their order. */
  private readonly offerIds: number[] = [];
  private lastWordTimer?: ReturnType<typeof setInterval>;

  constructor(
    private readonly server: AppInfo,
    private readonly rtcRoomId: string,
    private readonly events: LineEvents,
    params: URLSearchParams,
    /** When the server last heard this phone, on one of the sockets before or on this one. */
    public heardAt?: number,
  ) {
    super();
    this.connect(params).catch((error) => {
      logError("the socket of the room didn't open", error);
      this.end({ wasClean: false });
    });
  }

  send(message: ArrayBuffer): void {
    const request = SignalRequest.fromBinary(new Uint8Array(message));
    if (request.message.case === "offer") this.offerIds.push(request.message.value.id);
    const signal = rtcSignalReqFromClient(request);
    if (!signal) return;
    this.sealed?.tell(encodeRequest("rtcSignal", encodeRequestContent("rtcSignal", signal)));
  }

  async ask(request: Parameters<SealedSocket["ask"]>[0]): Promise<OpenedResponse> {
    if (!this.sealed || this.readyState !== WebSocket.OPEN) throw unknownError();
    return this.sealed.ask(request, ANSWER_TIMEOUT_MS);
  }

  leaveAtOnce(): void {
    this.sealed?.lastWordSay();
  }

  /** Nobody waits any longer for what hasn't been answered here. */
  abandon(): void {
    this.sealed?.close();
  }

  close(): void {
    this.sealed?.finish();
    this.end({ wasClean: true });
  }

  private async connect(params: URLSearchParams): Promise<void> {
    const silentMs = this.heardAt && Date.now() - this.heardAt;
    const [token, deviceInfo] = await Promise.all([this.events.token(silentMs), buildDeviceInfo()]);
    if (this.readyState === WebSocket.CLOSED) return;
    const { backendUrl, secureInfo } = this.server;
    // It holds the token: never log it.
    const address = `ws${backendUrl.slice("http".length)}/api/v1/rtc/signal?token=${encodeURIComponent(token)}`;
    this.sealed = new SealedSocket(address, secureInfo, {
      opened: () => {
        this.heardAt ??= Date.now();
        const content = encodeRequestContent("rtcSignalEstablish", establishReqOf(params));
        const sender = { deviceInfo, clientInfo: buildClientInfo(), env: "" };
        this.sealed?.greet(encodeRequest("rtcSignalEstablish", content, sender));
        this.lastWordKeep();
        this.lastWordTimer = setInterval(() => this.lastWordKeep(), LAST_WORD_INTERVAL_MS);
        this.open();
      },
      received: (response) => this.receive(response),
      ended: () => this.end({ wasClean: false }),
    });
  }

  private lastWordKeep(): void {
    const content = encodeRequestContent("rtcRoomLeave", { rtcRoomId: this.rtcRoomId });
    this.sealed
      ?.lastWordKeep(encodeRequest("rtcRoomLeave", content))
      .catch((error) => logError("leaving the room at once wasn't prepared", error));
  }

  private receive({ bytes }: OpenedResponse): void {
    const response = dto.decode(dto.ResponseSchema, bytes);
    const signal = responseOf("rtcSignal", response);
    if (!signal) this.events.received(response);
    // Of a phone that slept the socket may bring old words, so their own time counts.
    if (signal?.signal.case === "pong") {
      this.heardAt = Number(signal.signal.value.lastPingTimestamp);
    }
    const translated = signal && rtcSignalRespToClient(signal);
    if (!translated) return;
    if (translated.message.case === "answer") {
      translated.message.value.id = this.offerIds.shift() ?? 0;
    }
    this.emit(new MessageEvent("message", { data: translated.toBinary().buffer }));
  }

  private open(): void {
    this.readyState = WebSocket.OPEN;
    this.emit(new Event("open"));
  }

  private end({ wasClean }: { wasClean: boolean }): void {
    // When one fails that never opened, the client would ask its address over HTTP for the reason.
    if (this.readyState === WebSocket.CONNECTING && !wasClean) this.open();
    if (this.readyState === WebSocket.CLOSED) return;
    clearInterval(this.lastWordTimer);
    this.readyState = WebSocket.CLOSED;
    this.emit(new CloseEvent("close", { wasClean, code: wasClean ? 1000 : 1006 }));
  }

  private emit(event: Event): void {
    const name = `on${event.type}` as "onopen";
    this[name]?.(event);
    this.dispatchEvent(event);
  }
}

/** From the parameters with which the media client opens its socket. */
function establishReqOf(params: URLSearchParams): RequestOf<"rtcSignalEstablish"> {
  const names = ["sid", "sdk", "version", "protocol"];
  const reason = params.get("reconnect_reason");
  return {
    isReconnect: params.get("reconnect") === "1",
    reconnectReason: reason && /^[0-4]$/.test(reason) ? Number(reason) : undefined,
    extraParams: Object.fromEntries(names.map((name) => [name, params.get(name) ?? ""])),
  };
}
