// `npm run picture`: takes the README's picture of the app anew.
import { provideChromium } from "./chromium.mjs";
import { install } from "./install.mjs";

install();
if (!provideChromium()) process.exit(1);
const { tsImport } = await import("tsx/esm/api");
/** @type {typeof import("../e2e/picture")} */
const { pictureTake } = await tsImport("../e2e/picture.ts", import.meta.url);
await pictureTake("docs/chats.png");
