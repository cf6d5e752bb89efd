import { startServer } from "./index";

const server = await startServer({ port: Number(process.env.PORT ?? 0) });
console.log(`The server listens on ${server.url}`);
