import { spawnSync } from "node:child_process";
import { existsSync, readFileSync } from "node:fs";

/**
 * Installs the packages of package-lock.json unless they are there. Runs before there are any, so it
 * and what imports it at the top use nothing but Node.
 */
export function install() {
  const [major = 0, minor = 0] = process.versions.node.split(".").map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    exit(`Node.js 20.19 or later is needed; this is ${process.versions.node}.`);
  }
  if (isInstalled()) return;

  console.log("Installing packages. The first time this takes a minute …");
  // "ci" starts from nothing, which would pull the packages from under a running app.
  const command = existsSync("node_modules") ? "install" : "ci";
  const options = ["--include=dev", "--no-audit", "--no-fund", "--loglevel=error"];
  const { status } = spawnSync("npm", [command, ...options], {
    stdio: ["ignore", "inherit", "inherit"],
    shell: process.platform === "win32",
  });
  if (status !== 0) exit("The packages could not be installed; npm says why above.");
}

function isInstalled() {
  const installedPath = "node_modules/.package-lock.json";
  if (!existsSync(installedPath)) return false;
  const installed = packagesOf(installedPath);
  return Object.entries(packagesOf("package-lock.json")).every(
    // Optional ones are for other machines.
    ([path, { version, optional }]) =>
      path === "" || optional || installed[path]?.version === version,
  );
}

/**
 * @param {string} path
 * @returns {Record<string, { version: string, optional?: boolean }>}
 */
function packagesOf(path) {
  return JSON.parse(readFileSync(path, "utf8")).packages;
}

/**
 * @param {string} message
 * @returns {never}
 */
function exit(message) {
  console.error(message);
  process.exit(1);
}
