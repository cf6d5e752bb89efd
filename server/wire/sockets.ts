/** The members' open sockets: requests come in over them, and pushes go out. */
import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";
import * as dto from "../../src/dto";
import { validToken } from "../operations/session";
import type { Login } from "../world/login";
import type { World } from "../world/world";
import { openRequest, sealResponse } from "./envelope";
import type { Switchboard } from "./switchboard";

interface Connection {
  readonly socket: WebSocket;
  readonly login: Login;
  /** Of the first request; it seals all pushes. None are sent before. */
  pushKey?: Buffer;
}

export class Sockets {
  private readonly upgrades = new WebSocketServer({ noServer: true, maxPayload: 16 * 1024 * 1024 });
  /** By user id. */
  private readonly connections = new Map<string, Set<Connection>>();
  /** Sockets that asked to be taken in while the server was silent. */
  private readonly unanswered = new Set<Duplex>();

  constructor(
    private readonly world: World,
    private readonly switchboard: Switchboard,
  ) {
    world.onPush = (member, push) => this.push(member.id, push);
  }

  /** Takes a socket in if the token in its address is valid. */
  accept(request: IncomingMessage, stream: Duplex, head: Buffer): void {
    if (this.switchboard.silent) return void this.unanswered.add(stream);
    let login: Login;
    try {
      const { searchParams } = new URL(request.url ?? "", "http://server");
      login = validToken(this.world, searchParams.get("token") ?? "").login;
    } catch {
      stream.end("HTTP/1.1 401 Unauthorized\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
      return;
    }
    this.upgrades.handleUpgrade(request, stream, head, (socket) => this.serve({ socket, login }));
  }

  /** Ends the connections without a word, as a lost network does. */
  cut(userId?: string): void {
    for (const stream of this.unanswered) stream.destroy();
    this.unanswered.clear();
    const groups = userId ? [this.connections.get(userId) ?? []] : [...this.connections.values()];
    for (const { socket } of groups.flatMap((group) => [...group])) socket.terminate();
  }

  private serve(connection: Connection): void {
    const { socket, login } = connection;
    const mine = this.connections.get(login.member.id) ?? new Set();
    this.connections.set(login.member.id, mine.add(connection));
    socket.on("close", () => mine.delete(connection));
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
    const { request, sessionKey, reqId } = openRequest(frame);
    const answer = await this.switchboard.answer(request, "socket", connection.login);
    if (!answer) return;
    connection.socket.send(sealResponse(answer, sessionKey, reqId));
    if (answer.contentType === dto.ContentType.CLIENT_CONNECTION_ESTABLISH) {
      connection.pushKey = sessionKey;
    }
  }

  private push(userId: string, push: dto.MsgPushByUserResp): void {
    const connections = this.connections.get(userId);
    if (!connections?.size || this.switchboard.silent) return;
    const { delayMs, drop } = this.switchboard.interferenceWith("msgPushByUser");
    if (drop) return;
    const response = dto.make(dto.ResponseSchema, {
      contentType: dto.ContentType.MSG_PUSH_BY_USER,
      content: { operation: { case: "msgPushByUserResp", value: push } },
    });
    const send = () => {
      for (const { socket, pushKey } of connections) {
        if (pushKey) socket.send(sealResponse(response, pushKey));
      }
    };
    if (delayMs) setTimeout(send, delayMs);
    else send();
  }
}
