// `npm run build`: makes `dist`, the folder that an organisation's web server offers.
import { install } from "./install.mjs";

install();
const { build } = await import("vite");
await build();
