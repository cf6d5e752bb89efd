/** The members' open sockets: requests come in over them, and pushes go out. */
import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import { setTimeout as delay } from "node:timers/promises";
import { WebSocketServer } from "ws";
import * as dto from "~/dto";
import { loginWithToken, signedIn } from "../operations/session";
import type { Login } from "../world/login";
import type { Member } from "../world/member";
import type { Outside, World } from "../world/world";
import { Line } from "./line";
import type { Switchboard } from "./switchboard";

interface Connection {
  readonly line: Line;
  readonly login: Login;
}

export class Sockets implements Outside {
  private readonly upgrades = new WebSocketServer({ noServer: true, maxPayload: 16 * 1024 * 1024 });
  private readonly connections = new Map<Member, Set<Connection>>();
  /** The last push to a member that still waits. */
  private readonly delayed = new Map<Member, Promise<void>>();

  constructor(
    private readonly world: World,
    private readonly switchboard: Switchboard,
    private readonly log: (line: string) => void,
  ) {
    world.outside = this;
  }

  /** Takes a socket in if the token in its address is valid. */
  accept(request: IncomingMessage, stream: Duplex, head: Buffer): void {
    let login: Login;
    try {
      const { searchParams } = new URL(request.url ?? "", "http://server");
      login = signedIn(loginWithToken(this.world, searchParams.get("token") ?? ""));
    } catch {
      stream.end("HTTP/1.1 401 Unauthorized\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
      return;
    }
    this.upgrades.handleUpgrade(request, stream, head, (socket) => {
      const line = new Line(socket, this.switchboard, (opened) =>
        this.switchboard.answer(opened, "socket", { login }),
      );
      const connections = this.connections.get(login.member) ?? new Set();
      const connection = { line, login };
      this.connections.set(login.member, connections.add(connection));
      socket.on("close", () => connections.delete(connection));
    });
  }

  isConnected(member: Member): boolean {
    return Boolean(this.connections.get(member)?.size);
  }

  push(member: Member, push: Parameters<Outside["push"]>[1]): void {
    const connections = this.connections.get(member);
    if (!connections?.size) return;
    const { delayMs, drop } = this.switchboard.interferenceWith("msgPushByUser");
    if (drop) return;
    const response = dto.make(dto.ResponseSchema, {
      contentType: dto.ContentType.MSG_PUSH_BY_USER,
      content: { operation: { case: "msgPushByUserResp", value: push } },
    });
    const addressees = [...connections];
    const send = () => {
      for (const { line } of addressees) line.say(response);
    };
    const before = this.delayed.get(member);
    if (!delayMs && !before) return void send();
    // On a slow road too, nothing overtakes what went before it.
    const sent = Promise.all([delay(delayMs), before]).then(() => {
      send();
      if (this.delayed.get(member) === sent) this.delayed.delete(member);
    });
    this.delayed.set(member, sent);
  }

  /** What was sent before still arrives. */
  disconnect(login: Login): void {
    for (const connection of this.connections.get(login.member) ?? []) {
      if (connection.login === login) connection.line.socket.close(1000);
    }
  }

  /** There is no way out of this machine, so the developer reads it on the terminal. */
  deliver(address: string, text: string): void {
    this.log(`${address}: ${text}`);
  }

  /** Ends the connections of one member, or all, without a word, as a lost network does. */
  cut(member?: Member): void {
    for (const [owner, connections] of this.connections) {
      if (member && owner !== member) continue;
      for (const { line } of connections) line.socket.terminate();
    }
  }
}
