import type { BrowserContext, Page } from "@playwright/test";
import type { LocalServer } from "../server";
import type { Lab } from "./lab/main";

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

export const people = {
  ann: { name: "张三", phoneNumber: "13800138001" },
  bob: { name: "李四", phoneNumber: "13800138002" },
  cat: { name: "王五", phoneNumber: "13800138003" },
};

/** Someone of the demo organisation with a phone of their own. */
export class Phone {
  readonly password = "demo1234";
  /** What the page wrote to its console and what it failed with; shown when the test fails. */
  readonly log: string[] = [];
  readonly uncaughtErrors: Error[] = [];

  private constructor(
    readonly name: string,
    readonly phoneNumber: string,
    readonly userId: string,
    readonly context: BrowserContext,
    readonly page: Page,
  ) {
    page.on("console", (message) => this.log.push(`${message.type()}: ${message.text()}`));
    page.on("pageerror", (error) => this.uncaughtErrors.push(error));
  }

  static async of(owner: keyof typeof people, context: BrowserContext, server: LocalServer) {
    await context.addInitScript((url) => {
      Object.assign(globalThis, { backendUrl: url });
    }, server.url);
    const { name, phoneNumber } = people[owner];
    const { userId } = server.as(phoneNumber);
    return new Phone(name, phoneNumber, userId, context, await context.newPage());
  }

  /** With what the owner signs in where there is no login page. */
  get account() {
    return { handle: `+86${this.phoneNumber}`, password: this.password };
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
    await this.page.getByRole("button", { name: "登录" }).click();
  }

  /** Puts the app into the background or back; the browser of the test shows its pages always. */
  async setVisibility(visibilityState: DocumentVisibilityState): Promise<void> {
    await this.page.evaluate((value) => {
      Object.defineProperty(document, "visibilityState", { value, configurable: true });
      document.dispatchEvent(new Event("visibilitychange"));
    }, visibilityState);
  }

  /**
   * Runs a function in the lab, where the real rooms are. It sees nothing of the test but `arg`, and
   * its result is copied without defaults and classes: pick in there what the test looks at.
   */
  async lab<R, A = undefined>(run: (lab: Lab, arg: A) => R | Promise<R>, arg?: A): Promise<R> {
    if (!this.page.url().endsWith(labPath)) await this.page.goto(labPath);
    const lab = await this.page.evaluateHandle(() => window.lab);
    return lab.evaluate(run as (lab: Lab, arg: unknown) => R | Promise<R>, arg);
  }
}

const labPath = "/e2e/lab/index.html";
