/** The members' open sockets: requests come in over them, and pushes go out. */
import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import { setTimeout as delay } from "node:timers/promises";
import { type WebSocket, WebSocketServer } from "ws";
import * as dto from "~/dto";
import { loginWithToken, signedIn } from "../operations/session";
import type { Login } from "../world/login";
import type { Member } from "../world/member";
import type { Outside, World } from "../world/world";
import { openRequest, sealResponse } from "./envelope";
import type { Switchboard } from "./switchboard";

interface Connection {
  readonly socket: WebSocket;
  readonly login: Login;
  /** Of the first request; it seals all pushes. */
  pushKey?: Buffer;
  /** Pushes wait here until the first request is answered: the client would overlook them. */
  readonly held: dto.Response[];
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
    this.upgrades.handleUpgrade(request, stream, head, (socket) =>
      this.serve({ socket, login, held: [] }),
    );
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
      for (const connection of addressees) {
        connection.held.push(response);
        this.flush(connection);
      }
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

  private flush({ socket, pushKey, held }: Connection): void {
    if (!pushKey) return;
    this.switchboard.whenSpeaking(() => {
      for (const push of held.splice(0)) socket.send(sealResponse(push, pushKey));
    });
  }

  /** What was sent before still arrives. */
  disconnect(login: Login): void {
    for (const connection of this.connections.get(login.member) ?? []) {
      if (connection.login === login) connection.socket.close(1000);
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
      for (const { socket } of connections) socket.terminate();
    }
  }

  private serve(connection: Connection): void {
    const { socket, login } = connection;
    const connections = this.connections.get(login.member) ?? new Set();
    this.connections.set(login.member, connections.add(connection));
    socket.on("close", () => connections.delete(connection));
    // A "close" always follows.
    socket.on("error", () => {});
    socket.on("message", (frame, isBinary) => {
      this.answer(connection, frame as Buffer, isBinary).catch(() => {
        socket.close(1007, "a frame that is no intact envelope");
      });
    });
  }

  private async answer(connection: Connection, frame: Buffer, isBinary: boolean): Promise<void> {
    if (!isBinary) throw new Error("text frames carry no envelopes");
    const opened = openRequest(frame);
    const answer = await this.switchboard.answer(opened, "socket", connection.login);
    if (!answer) return;
    connection.socket.send(sealResponse(answer, opened.sessionKey, opened.reqId));
    if (answer.contentType === dto.ContentType.CLIENT_CONNECTION_ESTABLISH) {
      connection.pushKey = opened.sessionKey;
      this.flush(connection);
    }
  }
}
