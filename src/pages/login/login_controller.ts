import { useSyncExternalStore } from "react";
import { loadLoginInfo } from "../../api/login_info";
import { record } from "../../base/record";
import { useController } from "../../widgets/navigator/entry";

export class LoginState extends record("LoginState", {
  backendUrl: import.meta.env.VITE_BACKEND_URL,
  /** To the terms of service and the privacy policy. */
  agreed: false,
  lastPasswordLoginAccount: "",
}) {}

/** What the pages around signing in share, as long as the login page lies open. */
export class LoginController {
  state = new LoginState();
  private readonly listeners = new Set<() => void>();

  constructor() {
    void this.restore();
  }

  change(changes: Partial<LoginState>): void {
    this.state = this.state.with(changes);
    for (const listener of this.listeners) listener();
  }

  readonly listen = (listener: () => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  private async restore(): Promise<void> {
    const { backendUrl, lastPasswordLoginAccount = "" } = await loadLoginInfo();
    this.change({ lastPasswordLoginAccount, ...(backendUrl && { backendUrl }) });
  }
}

export function useLogin() {
  const login = useController("/login", LoginController);
  return { login, ...useSyncExternalStore(login.listen, () => login.state) };
}
