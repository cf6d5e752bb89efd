/*
 * Starts the server on PORT, else 0, and stops it before exiting on a signal.
 */
import { startServer } from "./index";

const server = await startServer({ port: Number(process.env.PORT ?? 0) });
console.log(`The local server listens on ${server.url}`);

for (const signal of ["SIGINT", "SIGTERM"] as const) {
  process.once(signal, () => void server.stop().then(() => process.exit()));
}
