import type { BrowserContext, Page } from "@playwright/test";
import type { LocalServer } from "../server";
import { glidesAwait } from "./on_screen";
import { type LabRun, type Owner, Person } from "./person";
import { toastsNote } from "./toasts";

/** The device that all pages are made for. */
export const phoneDevice = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: "zh-CN",
  timezoneId: "Asia/Shanghai",
};
// The organisation keeps the hours of this machine, so it stands where the phones are.
process.env.TZ = phoneDevice.timezoneId;

/** Someone with a phone of their own, in a browser. */
export class Phone extends Person {
  private constructor(
    owner: Owner,
    server: LocalServer,
    readonly context: BrowserContext,
    readonly page: Page,
  ) {
    super(owner, server);
    page.on("console", (message) => {
      this.log.push(`${message.type()}: ${message.text()}`);
      if (message.text().includes("Content Security Policy")) {
        this.uncaughtErrors.push(new Error(message.text()));
      }
    });
    page.on("pageerror", (error) => this.uncaughtErrors.push(error));
  }

  static async of(owner: Owner, context: BrowserContext, server: LocalServer) {
    await context.addInitScript((url) => {
      Object.assign(globalThis, { backendUrl: url });
    }, server.url);
    const page = await context.newPage();
    await toastsNote(page);
    await glidesAwait(page);
    return new Phone(owner, server, context, page);
  }

  /** Opens the app, signs in and arrives at the home. */
  async signIn(): Promise<void> {
    await this.openFirstTime();
    await this.login();
    await this.page.locator("[data-page='/home']").waitFor();
  }

  /** Opens the app as a new user, who agrees to the privacy guide and finds the login page. */
  async openFirstTime(): Promise<void> {
    await this.page.goto("/");
    await this.page.getByRole("button", { name: "同意", exact: true }).click();
    await this.page.locator("[data-page='/login']").waitFor();
  }

  /** Fills the login page and sends it. */
  async login({ account = this.phoneNumber, password = this.password } = {}): Promise<void> {
    await this.page.getByPlaceholder("用户名/邮箱/手机号").fill(account);
    await this.page.getByPlaceholder("密码", { exact: true }).fill(password);
    await this.page.getByRole("checkbox").check();
    await this.page.getByRole("button", { name: "登录", exact: true }).click();
  }

  /** Puts the app into the background or back; the browser of the test shows its pages always. */
  async setVisibility(visibilityState: DocumentVisibilityState): Promise<void> {
    await this.page.evaluate((value) => {
      Object.defineProperty(document, "visibilityState", { value, configurable: true });
      document.dispatchEvent(new Event("visibilitychange"));
    }, visibilityState);
  }

  override async prepare(script: string): Promise<void> {
    await this.context.addInitScript(script);
    // Workers have no such script, so whoever serves theirs puts it in front.
    await this.context.addInitScript((script) => {
      globalThis.Worker = class extends Worker {
        constructor(url: string | URL, options?: WorkerOptions) {
          const address = new URL(url, location.href);
          address.searchParams.set("prelude", script);
          super(address, options);
        }
      };
    }, script);
  }

  override async lab<R, A = undefined>(run: LabRun<R, A>, arg?: A): Promise<R> {
    if (!this.page.url().endsWith(labPath)) await this.page.goto(labPath);
    const lab = await this.page.evaluateHandle(() => window.lab);
    return lab.evaluate(run as LabRun<R, unknown>, arg);
  }
}

const labPath = "/e2e/lab/index.html";
