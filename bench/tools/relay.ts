import { once } from "node:events";
import type { AddressInfo } from "node:net";
import { WebSocketServer } from "ws";

/** The least that a server can do: it hands each message on to all who are connected. */
export async function startRelay() {
  const server = new WebSocketServer({ port: 0, host: "127.0.0.1" });
  server.on("connection", (socket) => {
    socket.on("message", (message, isBinary) => {
      for (const each of server.clients) each.send(message, { binary: isBinary });
    });
  });
  await once(server, "listening");
  const { port } = server.address() as AddressInfo;
  return { url: `ws://127.0.0.1:${port}`, end: () => server.close() };
}
