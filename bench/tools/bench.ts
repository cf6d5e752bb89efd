import { type Browser, chromium, type Page } from "@playwright/test";
import type { Owner } from "../../e2e/person";
import { Phone, phoneDevice } from "../../e2e/phone";
import servePages from "../../e2e/serve_pages";
import { findChromium } from "../../scripts/chromium.mjs";
import { type LocalServer, type ServerOptions, startServer } from "../../server";
import { UserBrowser } from "./user_browser";

export interface Figure {
  readonly name: string;
  readonly value: number;
  readonly unit: string;
  /** The bare minimum, measured in the same run and unit: what the machine does can then be told from what we do. */
  readonly floor?: number;
}

export type Benchmark = (bench: Bench) => AsyncIterable<Figure>;

/** What benchmarks are made with. */
export class Bench {
  private browser: Promise<Browser> | undefined;
  private pages: Promise<unknown> | undefined;
  private readonly endings: (() => Promise<unknown>)[] = [];

  /** The usual time of one call, in milliseconds, once the engine has warmed to it. */
  medianMs(run: () => unknown, rounds = 100): number {
    const times = Array.from({ length: rounds }, () => {
      const start = performance.now();
      run();
      return performance.now() - start;
    });
    return median(times.slice(rounds / 5));
  }

  /** A phone in Chromium, with a server of its own unless one is given. For `slowdown` see `slowDown`. */
  async phone({
    owner = "ann",
    server,
    slowdown = 1,
    hasTouch = true,
    locale = phoneDevice.locale,
  }: {
    owner?: Owner;
    server?: LocalServer;
    slowdown?: number;
    hasTouch?: boolean;
    locale?: string;
  } = {}) {
    this.browser ??= this.openBrowser();
    const context = await (await this.browser).newContext({
      ...phoneDevice,
      hasTouch,
      locale,
      baseURL: process.env.PAGES_URL,
    });
    // As in the tests: only what fails waits that long, and a busy machine is no failure.
    context.setDefaultTimeout(120_000);
    const phone = await Phone.of(owner, context, server ?? (await this.server()));
    await slowDown(phone.page, slowdown);
    return phone;
  }

  /** The lab in a browser that keeps files on the disk and lets bytes pass unwatched. */
  async userBrowser(server: LocalServer): Promise<UserBrowser> {
    await this.servePages();
    const url = new URL("e2e/lab/index.html", process.env.PAGES_URL).href;
    const browser = await UserBrowser.open(url, { backendUrl: server.url });
    this.endings.push(() => browser.close());
    return browser;
  }

  async end(): Promise<void> {
    for (const end of this.endings.reverse()) await end();
  }

  /** One that stops with the benchmarks, however they end. */
  async server(options?: ServerOptions): Promise<LocalServer> {
    const server = await startServer(options);
    this.endings.push(() => server.stop());
    return server;
  }

  private servePages(): Promise<unknown> {
    this.pages ??= servePages().then((end) => this.endings.push(end));
    return this.pages;
  }

  private async openBrowser() {
    await this.servePages();
    const args = ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"];
    const browser = await chromium.launch({ executablePath: findChromium(), args });
    this.endings.push(() => browser.close());
    return browser;
  }
}

/** Phones have slower processors than ours: this makes a page, not its workers, so many times slower. */
export async function slowDown(page: Page, times: number): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send("Emulation.setCPUThrottlingRate", { rate: times });
}

export function median(values: readonly number[]): number {
  const sorted = values.toSorted((a, b) => a - b);
  return sorted[Math.floor(sorted.length / 2)] ?? Number.NaN;
}
