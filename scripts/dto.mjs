// Makes src/dto/schema_pb.ts from src/dto/schema.proto: `npm run dto`.
import { execFileSync } from "node:child_process";
import { readFileSync, writeFileSync } from "node:fs";

execFileSync("npx", ["buf", "generate"], { stdio: "inherit" });

// The app holds every message frozen, and an unset sub-message reads as its defaults. Say so in the
// types: all fields are there and none can be written.
const path = "src/dto/schema_pb.ts";
let inMessage = false;
const lines = readFileSync(path, "utf8")
  .split("\n")
  .map((line) => {
    if (/^export type .* = Message<.*> & \{$/.test(line)) inMessage = true;
    else if (line === "};") inMessage = false;
    const field = inMessage && /^ {2}(\w+)\??: (.*)$/.exec(line);
    if (!field) return line;
    const [, name, declared = ""] = field;
    const type = declared
      .replace(" | undefined;", ";")
      .replace(/^(.*)\[\];$/, "readonly $1[];")
      .replace(/^\{ \[/, "{ readonly [");
    return `  readonly ${name}: ${type}`;
  });

// Everyone loads the description, and as plain characters it compresses better than in base64.
const code = lines.join("\n").replace(/fileDesc\("([^"]+)"/, (_, base64) => {
  const escaped = (/** @type {string} */ char) =>
    `\\x${char.charCodeAt(0).toString(16).padStart(2, "0")}`;
  const text = Buffer.from(base64, "base64").toString("latin1");
  return `fileDesc(btoa("${text.replace(/[^ -~]|["\\]/g, escaped)}")`;
});
writeFileSync(path, code);
