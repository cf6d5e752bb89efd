import { spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, mkdtempSync, readFileSync } from "node:fs";
import { rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Readable, Writable } from "node:stream";
import { setTimeout as delay } from "node:timers/promises";
import type { Lab } from "../../e2e/lab/main";
import { findChromium } from "../../scripts/chromium.mjs";

interface Answer {
  readonly id: number;
  readonly error?: { readonly message: string };
  // biome-ignore lint/suspicious/noExplicitAny: each method has its own
  readonly result?: any;
}

/**
 * The lab in a browser as users have it. That of the phones keeps files in the memory and copies every
 * byte that a page sends, which takes longer than the sending.
 */
export class UserBrowser {
  private readonly profile = mkdtempSync(join(tmpdir(), "bench-browser-"));
  private readonly process = spawn(
    findChromium() ?? "chromium",
    [
      "--headless=new",
      "--no-sandbox",
      "--remote-debugging-pipe",
      `--user-data-dir=${this.profile}`,
    ],
    { stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"] },
  );
  private readonly answers = new Map<number, (answer: Answer) => void>();
  private lastId = 0;
  private page?: string;

  private constructor() {
    let text = "";
    const fromBrowser = this.process.stdio[4] as Readable;
    fromBrowser.setEncoding("utf8").on("data", (part: string) => {
      const messages = (text + part).split("\0");
      text = messages.pop() ?? "";
      for (const message of messages) this.take(JSON.parse(message));
    });
  }

  /** Opens a page that finds these values among its globals. */
  static async open(url: string, globals: object): Promise<UserBrowser> {
    const browser = new UserBrowser();
    const { targetId } = await browser.send("Target.createTarget", { url: "about:blank" });
    const { sessionId } = await browser.send("Target.attachToTarget", { targetId, flatten: true });
    browser.page = sessionId;
    const source = `Object.assign(globalThis, ${JSON.stringify(globals)})`;
    await browser.send("Page.enable", {}, sessionId);
    await browser.send("Page.addScriptToEvaluateOnNewDocument", { source }, sessionId);
    await browser.send("Page.navigate", { url }, sessionId);
    while (!(await browser.evaluate("Boolean(window.lab)"))) await delay(20);
    return browser;
  }

  /** As `phone.lab`, but what goes in and out has to fit into JSON. */
  lab<R, A = undefined>(run: (lab: Lab, arg: A) => R | Promise<R>, arg?: A): Promise<R> {
    return this.evaluate(`(${run})(window.lab, ${JSON.stringify(arg)})`);
  }

  /** What all processes of the browser hold, in bytes. */
  async memory(): Promise<number> {
    const { processInfo } = await this.send("SystemInfo.getProcessInfo");
    return processInfo
      .map(({ id }: { id: number }) => `/proc/${id}/status`)
      .filter(existsSync)
      .map((path: string) => /^RssAnon:\s+(\d+)/m.exec(readFileSync(path, "utf8"))?.[1])
      .reduce((sum: number, kilobytes: string) => sum + 1024 * Number(kilobytes), 0);
  }

  /** Frees what the page no longer needs. */
  async collectGarbage(): Promise<void> {
    await this.send("HeapProfiler.collectGarbage", {}, this.page);
  }

  async close(): Promise<void> {
    const closed = once(this.process, "close");
    // A kill might reach only the script that began the browser.
    await this.send("Browser.close");
    await closed;
    await rm(this.profile, { recursive: true, maxRetries: 20 }); // its other processes end a little later
  }

  private async evaluate<R>(expression: string): Promise<R> {
    const params = { expression, awaitPromise: true, returnByValue: true };
    const answer = await this.send("Runtime.evaluate", params, this.page);
    if (answer.exceptionDetails) throw new Error(answer.exceptionDetails.exception?.description);
    return answer.result.value;
  }

  /** To the browser itself, or to the page of a session. */
  private async send(method: string, params = {}, sessionId?: string) {
    const id = ++this.lastId;
    const answered = new Promise<Answer>((resolve) => this.answers.set(id, resolve));
    const toBrowser = this.process.stdio[3] as Writable;
    toBrowser.write(`${JSON.stringify({ id, method, params, sessionId })}\0`);
    const { error, result } = await answered;
    if (error) throw new Error(error.message);
    return result;
  }

  private take(answer: Answer): void {
    this.answers.get(answer.id)?.(answer);
    this.answers.delete(answer.id);
  }
}
