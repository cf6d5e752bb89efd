// `npm test` checks everything. `npm test -- PATTERN` runs the tests that have the pattern in the name
// of their file or, when no file has it, in their title. `npm run check` is types, lint and format.
import { spawn } from "node:child_process";
import { mkdtempSync, readdirSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { provideChromium } from "./chromium.mjs";
import { install } from "./install.mjs";

/** @typedef {{ passed: number, failed: number }} Tally */

const onlyChecks = process.argv[2] === "--checks";
const pattern = onlyChecks ? undefined : process.argv[2];
const filesNamed = pattern ? testFiles().filter((file) => file.includes(pattern)) : [];
const reportFolder = mkdtempSync(join(tmpdir(), "test-report-"));
const report = join(reportFolder, "report.json");

install();
/** @type {Record<string, Tally>} */
const results = {};
if (!pattern) results["Types, lint and format"] = await check();
if (!onlyChecks) {
  results["Fast tests"] = await runTests({
    suffix: ".test.ts",
    command: ["vitest", "run", "--reporter=default", "--reporter=json", `--outputFile=${report}`],
    titleOption: "-t",
    tallyOf: ({ numPassedTests, numFailedTests }) => [numPassedTests, numFailedTests],
  });
  results["Browser tests"] = await runTests({
    suffix: ".spec.ts",
    provide: provideChromium,
    command: ["playwright", "test", "--pass-with-no-tests", "--reporter=list,json"],
    titleOption: "-g",
    tallyOf: ({ stats }) => [stats.expected, stats.unexpected],
  });
}
rmSync(reportFolder, { recursive: true });
summarize();

async function check() {
  console.log("Checking types, lint and format …");
  const commands = [
    ["tsc", "-p", "tsconfig.json"],
    ["tsc", "-p", "tsconfig.worker.json"],
    ["tsc", "-p", "tsconfig.node.json"],
    ["biome", "check", "--error-on-warnings"],
  ];
  const runs = await Promise.all(commands.map((command) => run(command, "pipe")));
  const failures = runs.filter(({ exitCode }) => exitCode !== 0);
  for (const { output } of failures) console.log(output);
  return { passed: runs.length - failures.length, failed: failures.length };
}

/**
 * @param {{
 *   suffix: string,
 *   provide?: () => boolean,
 *   command: string[],
 *   titleOption: string,
 *   tallyOf: (report: any) => [passed: number, failed: number],
 * }} runner
 * @returns {Promise<Tally>}
 */
async function runTests({ suffix, provide, command, titleOption, tallyOf }) {
  const files = filesNamed.filter((file) => file.endsWith(suffix));
  if (filesNamed.length > 0 && files.length === 0) return { passed: 0, failed: 0 };
  if (provide && !provide()) return { passed: 0, failed: 1 };

  const selection = pattern && files.length === 0 ? [titleOption, pattern] : files;
  const { exitCode } = await run([...command, ...selection], "inherit");
  const [passed, failed] = tallyOf(JSON.parse(readFileSync(report, "utf8")));
  // A file that can't be loaded has no test that could fail.
  return { passed, failed: failed || (exitCode === 0 ? 0 : 1) };
}

function testFiles() {
  return ["src", "server", "scripts", "e2e"].flatMap((folder) =>
    readdirSync(folder, { encoding: "utf8", recursive: true })
      .filter((file) => /\.(test|spec)\.ts$/.test(file))
      .map((file) => join(folder, file)),
  );
}

/**
 * @param {string[]} command of one of the installed packages
 * @param {"inherit" | "pipe"} output shown at once or given back
 * @returns {Promise<{ exitCode: number | null, output: string }>}
 */
function run([program = "", ...args], output) {
  const child = spawn(join("node_modules/.bin", program), args, {
    stdio: ["ignore", output, output],
    env: { ...process.env, PLAYWRIGHT_JSON_OUTPUT_FILE: report },
  });
  let text = "";
  for (const stream of [child.stdout, child.stderr]) {
    stream?.setEncoding("utf8").on("data", (part) => {
      text += part;
    });
  }
  return new Promise((resolve) => {
    child.on("close", (exitCode) => resolve({ exitCode, output: text }));
  });
}

function summarize() {
  const total = { passed: 0, failed: 0 };
  console.log();
  for (const [name, tally] of Object.entries(results)) {
    console.log(`${name}: ${textOf(tally)}`);
    total.passed += tally.passed;
    total.failed += tally.failed;
  }
  if (total.passed + total.failed === 0) console.log(`No test is called "${pattern}".`);
  console.log(textOf(total));
  process.exitCode = total.passed > 0 && total.failed === 0 ? 0 : 1;
}

/** @param {Tally} tally */
function textOf({ passed, failed }) {
  return `${passed} passed, ${failed} failed`;
}
