// `npm start`: the app and a server to talk to. `npm run dev`: the same, and changes show at once.
import { rmSync } from "node:fs";
import { createServer } from "node:net";
import { install } from "./install.mjs";

install();
const { build, createServer: serveLive, preview } = await import("vite");
const { tsImport } = await import("tsx/esm/api");

const port = await choosePort();
/** @type {typeof import("../server")} */
const { startServer, newcomer } = await tsImport("../server/index.ts", import.meta.url);
const server = await startServer({ port: port + 1 });
process.env.VITE_BACKEND_URL = server.url;

const listen = { port, strictPort: true, host: "127.0.0.1" };
if (process.argv.includes("--live")) {
  const app = await serveLive({ server: listen, logLevel: "warn" });
  await app.listen();
} else {
  console.log("Building the app …");
  // One for each run, since the address of the server is built in.
  const outDir = `node_modules/.start-${process.pid}`;
  process.on("exit", () => rmSync(outDir, { recursive: true, force: true }));
  // By themselves these, such as a terminal that closes, would leave it behind.
  for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) process.on(signal, () => process.exit());
  await build({ build: { outDir }, logLevel: "warn" });
  await preview({ build: { outDir }, preview: listen, logLevel: "warn" });
}

console.log(`
Ready: http://localhost:${port}

Sign in as one of three colleagues, with the password demo1234:
  13800138001  张三
  13800138002  李四
  13800138003  王五

${newcomer.name} is new and gets a password of his own: ${newcomer.phone}, with ${newcomer.initialPassword} for the first time.

For a second person side by side, open http://127.0.0.1:${port}
Ctrl-C ends the app and its server.`);

// Ctrl-C reaches this process; a kill of npm doesn't, so an orphan ends itself.
const parent = process.ppid;
setInterval(() => process.ppid !== parent && process.exit(), 1000);

/** PORT, or the first from 3000 on where it and the next, for the server, are free. */
async function choosePort() {
  if (process.env.PORT) {
    const wanted = Number(process.env.PORT);
    if (!Number.isInteger(wanted) || wanted < 1 || wanted > 65534) {
      console.error(`"${process.env.PORT}" is no port. Choose one: PORT=4000 npm start`);
      process.exit(1);
    }
    if (await areFree(wanted)) return wanted;
    console.error(`Port ${wanted} or ${wanted + 1} is taken. Choose another: PORT=4000 npm start`);
    process.exit(1);
  }
  let port = 3000;
  while (!(await areFree(port))) port += 2;
  return port;
}

/** @param {number} port */
async function areFree(port) {
  return (await isFree(port)) && (await isFree(port + 1));
}

/**
 * @param {number} port
 * @returns {Promise<boolean>}
 */
function isFree(port) {
  return new Promise((resolve) => {
    const probe = createServer();
    probe.once("error", () => resolve(false));
    probe.listen(port, "127.0.0.1", () => probe.close(() => resolve(true)));
  });
}
