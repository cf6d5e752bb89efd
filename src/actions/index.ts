import { clientInitReducersRegister } from "./client_init";
import { deviceReducersRegister } from "./device";
import { emojiReducersRegister } from "./emoji";
import { loginInfoKeep } from "./login_info";
import { recordReducersRegister } from "./records";
import { sessionKeep } from "./session_keep";
import { settingsReducersRegister } from "./settings";
import { uiGlobalReducersRegister } from "./ui_global";
import { userReducersRegister } from "./user";

/** Registers the handlers of all actions. Runs at the start and after each signing out. */
export function storeReducersRegister(): void {
  clientInitReducersRegister();
  deviceReducersRegister();
  emojiReducersRegister();
  loginInfoKeep();
  recordReducersRegister();
  sessionKeep();
  settingsReducersRegister();
  uiGlobalReducersRegister();
  userReducersRegister();
}
