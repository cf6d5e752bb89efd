/** A local server that speaks the real protocol, for development, tests and benchmarks. */
import { once } from "node:events";
import { createServer, type IncomingMessage, type ServerResponse } from "node:http";
import type { AddressInfo, Socket } from "node:net";
import { type ActingMember, actingMember } from "./acting_member";
import { grow, type WorldSize } from "./demo/growth";
import { demoWorld } from "./demo/organisation";
import type { OperationName, Requests } from "./operation";
import { answerAppLink } from "./wire/app_links";
import { FileTransfers } from "./wire/file_transfers";
import { answerGateway } from "./wire/gateway";
import { answerPage } from "./wire/pages";
import { RoomSockets, roomSocketPath } from "./wire/room_sockets";
import { Sockets } from "./wire/sockets";
import { type ReceivedRequest, Switchboard } from "./wire/switchboard";
import { type Member, memberWithHandle } from "./world/member";
import type { World, WorldSettings } from "./world/world";

export { newcomer } from "./demo/people";

export interface ServerOptions {
  /** 0, the default, takes a free one. */
  readonly port?: number;
  readonly log?: (line: string) => void;
  readonly settings?: Partial<WorldSettings>;
  /** Makes the world of 张三 as large as this, for benchmarks. */
  readonly size?: WorldSize;
}

const defaultSettings: WorldSettings = {
  passwordHashAlgorithm: "sha256",
  passwordHashSalt: "",
  callPatienceMs: 60_000,
};

export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const server = new LocalServer(options);
  await server.listen(options.port ?? 0);
  return server;
}

export class LocalServer {
  readonly world: World;
  /** The requests for the contents of files, and a way to disturb them. */
  readonly files: FileTransfers;
  private readonly log: (line: string) => void;
  private readonly switchboard: Switchboard;
  private readonly sockets: Sockets;
  private readonly roomSockets: RoomSockets;
  /** Everything that is connected, on whichever road. */
  private readonly streams = new Set<Socket>();
  private port = 0;
  private readonly http = createServer((request, response) => {
    this.answer(request, response).catch((error: Error) => {
      const hasClientLeft = request.destroyed;
      if (!hasClientLeft) this.log(`${request.method} ${request.url} failed: ${error.stack}`);
      response.destroy();
    });
  });

  constructor({ log = console.warn, settings, size }: ServerOptions) {
    this.log = log;
    this.world = demoWorld({ ...defaultSettings, ...settings });
    if (size) grow(this.world, this.memberWithPhone("13800138001"), size);
    this.files = new FileTransfers(this.world.files);
    this.switchboard = new Switchboard(this.world, log);
    this.sockets = new Sockets(this.world, this.switchboard, log);
    this.roomSockets = new RoomSockets(this.world, this.switchboard, log);
    // Longer than browsers keep an idle connection, or a call now and then meets a closing one.
    this.http.keepAliveTimeout = 10 * 60_000;
    this.http.on("upgrade", (request, stream, head) => {
      // Node leaves these errors to us from here on, and one that nobody hears ends the process.
      stream.on("error", () => {});
      const isForRoom = request.url?.startsWith(roomSocketPath);
      const sockets = isForRoom ? this.roomSockets : this.sockets;
      this.switchboard.whenSpeaking(() => sockets.accept(request, stream, head));
    });
    this.http.on("connection", (stream) => {
      this.streams.add(stream);
      stream.on("close", () => this.streams.delete(stream));
    });
  }

  get url(): string {
    return `http://127.0.0.1:${this.port}`;
  }

  /** The requests from the wire so far, decoded, in the order of their arrival. */
  get requests(): readonly ReceivedRequest[] {
    return this.switchboard.requests;
  }

  /** What an operation was asked so far: `server.asked("msgSend")`. */
  asked<N extends OperationName>(name: N): Requests[N][] {
    const requests = this.requests.filter(({ method }) => method === name);
    return requests.map(({ content }) => content as Requests[N]);
  }

  /** Delays, loses or refuses the answers of an operation, or the pushes ("msgPushByUser"). */
  interfere(...[method, what]: Parameters<Switchboard["interfere"]>): void {
    this.switchboard.interfere(method, what);
  }

  /** Acts as the member with this phone number: `server.as("13800138002").msgSend({ … })`. */
  as(phone: string): ActingMember {
    return actingMember(this.switchboard, this.memberWithPhone(phone));
  }

  /** Whether pushes reach the member with this phone number. */
  isConnected(phone: string): boolean {
    return this.sockets.isConnected(this.memberWithPhone(phone));
  }

  /** Ends the open sockets, of one member or of all, as a lost network does. */
  cutSockets(phone?: string): void {
    const member = phone ? this.memberWithPhone(phone) : undefined;
    this.sockets.cut(member);
    this.roomSockets.cut(member);
  }

  /** While silent, the server takes everything in; what it has to say waits until it speaks again. */
  setSilent(silent: boolean): void {
    this.switchboard.setSilent(silent);
  }

  async listen(port: number): Promise<void> {
    this.http.listen(port, "127.0.0.1");
    await once(this.http, "listening");
    this.port = (this.http.address() as AddressInfo).port;
  }

  /** Refuses connections like a machine that is off. `resume` brings it back as it was. */
  async suspend(): Promise<void> {
    const closed = new Promise((resolve) => this.http.close(resolve));
    for (const stream of this.streams) stream.destroy();
    await closed;
  }

  /** Listens again at the same address, with the same world. */
  resume(): Promise<void> {
    return this.listen(this.port);
  }

  async stop(): Promise<void> {
    if (this.http.listening) await this.suspend();
    this.roomSockets.close();
    this.world.files.dispose();
  }

  private memberWithPhone(phone: string): Member {
    const member = memberWithHandle(this.world, phone);
    if (!member) throw new Error(`nobody here has the phone number ${phone}`);
    return member;
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    for (const [name, value] of Object.entries(corsHeaders)) response.setHeader(name, value);
    if (request.method === "OPTIONS") return void response.writeHead(204).end();
    if (request.method === "POST" && request.url === "/api/v1/gateway") {
      return answerGateway(request, response, this.switchboard);
    }
    if (request.url?.startsWith("/files/")) return this.files.answer(request, response);
    const [path = ""] = request.url?.split("?") ?? [];
    if (answerAppLink(path, response, this.world) || answerPage(path, response)) return;
    response.writeHead(404).end();
  }
}

const corsHeaders = {
  "Access-Control-Allow-Origin": "*",
  "Access-Control-Allow-Methods": "*",
  "Access-Control-Allow-Headers": "*",
  "Access-Control-Expose-Headers": "*",
  "Access-Control-Max-Age": "7200",
};
