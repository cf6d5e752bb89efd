import { useSyncExternalStore } from "react";
import type { AppInfo } from "~/api";
import { changeLoginInfo, loadLoginInfo } from "~/api/login_info";
import { serverTimeUpdate } from "~/base/clock";
import { Listeners } from "~/base/listeners";
import { logError } from "~/base/log";
import { record } from "~/base/record";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { sessionServices } from "~/pages/splash/session_services";
import { useController } from "~/widgets/navigator/entry";

/** With an account and its password, or a phone and a code sent to it. */
type LoginTab = "UserPass" | "PhoneCode";

export class LoginState extends record("LoginState", {
  backendUrl: import.meta.env.VITE_BACKEND_URL,
  /** To the terms of service and the privacy policy. */
  agreed: false,
  /** How often someone tried to sign in without having agreed. */
  consentAsked: 0,
  loginTab: "UserPass" as LoginTab,
  lastPasswordLoginAccount: "",
  lastPhoneCodeLoginAccount: "",
}) {}

/** What the pages around signing in share, as long as the login page lies open. */
export class LoginController {
  state = new LoginState();
  private readonly listeners = new Listeners();
  readonly listen = this.listeners.add;

  constructor() {
    void this.restore();
  }

  change(changes: Partial<LoginState>): void {
    this.state = this.state.with(changes);
    this.listeners.tell();
  }

  /** Leads the user to the consent that is missing. */
  askForConsent(): void {
    this.change({ consentAsked: this.state.consentAsked + 1 });
  }

  /**
   * Meets the server at this address; from then on it is the one to sign in to. Gives nothing when that
   * isn't possible, and tells the user why.
   */
  async initLoginApi(backendUrl: string): Promise<AppInfo | undefined> {
    const appInfo = await this.visit(backendUrl);
    if (!appInfo) {
      showErrorToast(
        translate("login.init_api.failed", "服务器连接失败，请检查网络设置中的组织域名是否正确"),
      );
      return undefined;
    }
    if (appInfo.init.disableClientPlatform) {
      showErrorToast(
        translate("common.error.disable_client_platform", "当前客户端已被管理员禁止使用"),
      );
      return undefined;
    }
    serverTimeUpdate(Number(appInfo.init.serverTimestamp));
    this.change({ backendUrl });
    // Whoever has signed in meanwhile, in another window, stays with their server.
    void changeLoginInfo((info) =>
      info.userAuthInfo?.userAuthToken ? info : info.with({ backendUrl }),
    );
    return appInfo;
  }

  private async visit(backendUrl: string): Promise<AppInfo | undefined> {
    try {
      const { visitServer } = await sessionServices();
      return await visitServer(backendUrl, this.state);
    } catch (error) {
      logError("the services couldn't be loaded", error);
      return undefined;
    }
  }

  private async restore(): Promise<void> {
    const info = await loadLoginInfo();
    const { backendUrl, lastPasswordLoginAccount = "", lastPhoneCodeLoginAccount = "" } = info;
    const remembered = { lastPasswordLoginAccount, lastPhoneCodeLoginAccount };
    this.change({ ...remembered, ...(backendUrl && { backendUrl }) });
  }
}

export function useLogin() {
  const login = useController("/login", LoginController);
  return { login, ...useSyncExternalStore(login.listen, () => login.state) };
}
