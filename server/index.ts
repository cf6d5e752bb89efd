/** A local server that speaks the real protocol, for development, tests and benchmarks. */
import { createServer, type IncomingMessage, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { demoWorld } from "./demo/organisation";
import type { OperationName } from "./operation";
import { answerGateway } from "./wire/gateway";
import { Sockets } from "./wire/sockets";
import { type Interference, type ReceivedRequest, Switchboard } from "./wire/switchboard";
import type { World } from "./world/world";

export interface ServerOptions {
  /** 0, the default, takes a free one. */
  readonly port?: number;
  readonly log?: (line: string) => void;
}

export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const server = new LocalServer(options);
  await server.listen(options.port ?? 0);
  return server;
}

export class LocalServer {
  readonly world: World;
  private readonly switchboard: Switchboard;
  private readonly sockets: Sockets;
  private readonly http = createServer((request, response) => {
    this.answer(request, response).catch((error: Error) => {
      this.log(`${request.method} ${request.url} failed: ${error.stack}`);
      response.destroy();
    });
  });
  private readonly log: (line: string) => void;

  constructor({ log = console.warn }: ServerOptions) {
    this.log = log;
    this.world = demoWorld();
    this.switchboard = new Switchboard(this.world, log);
    this.sockets = new Sockets(this.world, this.switchboard);
    // Longer than browsers keep an idle connection, or a call now and then meets a closing one.
    this.http.keepAliveTimeout = 10 * 60_000;
    this.http.on("upgrade", (request, stream, head) => this.sockets.accept(request, stream, head));
  }

  get url(): string {
    return `http://127.0.0.1:${(this.http.address() as AddressInfo).port}`;
  }

  /** The requests so far, decoded, in the order of their arrival. */
  get requests(): readonly ReceivedRequest[] {
    return this.switchboard.requests;
  }

  interfere(method: OperationName, interference: Interference): void {
    this.switchboard.interfere(method, interference);
  }

  listen(port: number): Promise<void> {
    return new Promise((resolve, fail) => {
      this.http.once("error", fail);
      this.http.listen(port, "127.0.0.1", resolve);
    });
  }

  async stop(): Promise<void> {
    this.sockets.cut();
    const closed = new Promise((resolve) => this.http.close(resolve));
    this.http.closeAllConnections();
    await closed;
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    for (const [name, value] of Object.entries(corsHeaders)) response.setHeader(name, value);
    if (request.method === "OPTIONS") return void response.writeHead(204).end();
    if (request.method === "POST" && request.url === "/api/v1/gateway") {
      return answerGateway(request, response, this.switchboard);
    }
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
