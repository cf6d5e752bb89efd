import { spawnSync } from "node:child_process";
import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";

/** The shell is the same browser without its own windows, and takes half the time. */
const shell = "chromium-headless-shell";
const names = [shell, "chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/** The browser that tests and benchmarks run in: the setting CHROMIUM, or one found on PATH. */
export function findChromium() {
  return process.env.CHROMIUM || names.map(findProgram).find(Boolean);
}

/**
 * Sees to a browser, and to fonts in which screenshots show Chinese and emoji as users see them. Root
 * on Debian gets what is missing; anyone else is told the command. False without a browser.
 */
export function provideChromium() {
  const missing = [];
  const mayInstall = process.getuid?.() === 0 && findProgram("apt-get");
  if (!findChromium() || (mayInstall && !findProgram(shell))) missing.push(shell);
  if (process.platform === "linux") {
    if (!findProgram("fc-list")) missing.push("fontconfig");
    if (!hasFont(":lang=zh-cn")) missing.push("fonts-noto-cjk");
    if (!hasFont(":color=true")) missing.push("fonts-noto-color-emoji");
  }
  if (missing.length === 0) return true;

  const install = `apt-get install -y --no-install-recommends ${missing.join(" ")}`;
  if (mayInstall) {
    console.log(`Installing ${missing.join(", ")}. This takes some minutes …`);
    const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
    const command = `apt-get update -qq && ${install} -qq`;
    spawnSync("sh", ["-c", command], { stdio: ["ignore", "ignore", "inherit"], env });
  } else {
    console.log(`The browser tests need ${missing.join(", ")}. On Debian: sudo ${install}`);
    console.log("A Chromium elsewhere is found with CHROMIUM=/path/to/it.");
  }
  return Boolean(findChromium());
}

/** @param {string} pattern */
function hasFont(pattern) {
  return Boolean(spawnSync("fc-list", [pattern], { encoding: "utf8" }).stdout);
}

/** @param {string} name */
function findProgram(name) {
  const folders = (process.env.PATH ?? "").split(delimiter);
  return folders.map((folder) => join(folder, name)).find(isProgram);
}

/** @param {string} path */
function isProgram(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
