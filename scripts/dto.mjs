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
writeFileSync(path, lines.join("\n"));
