/*
 * Gathers the set-up calls of the action modules into one function, so that the store gets its
 * handlers in a single pass. The calls run synchronously, one after the other, and an error in one
 * would keep those after it from running. Handlers live in the imported modules; nothing is
 * handled here.
 */
import { chatListReducersRegister } from "./chat_list";
import { chatSidebarReducersRegister } from "./chat_sidebar";
import { clientInitReducersRegister } from "./client_init";
import { deviceReducersRegister } from "./device";
import { emojiReducersRegister } from "./emoji";
import { joinRequestReducersRegister } from "./join_request";
import { loginInfoKeep } from "./login_info";
import { messagePageReducersRegister } from "./message_page";
import { msgChangeReducersRegister } from "./msg_change";
import { msgReactionReducersRegister } from "./msg_reaction";
import { msgReadUsersReducersRegister } from "./msg_read_users";
import { openChatKeep } from "./open_chat_keep";
import { recordReducersRegister } from "./records";
import { sessionKeep } from "./session_keep";
import { settingsReducersRegister } from "./settings";
import { uiGlobalReducersRegister } from "./ui_global";
import { userReducersRegister } from "./user";

/** Registers the handlers of all actions. Runs at the start and after each signing out. */
export function storeReducersRegister(): void {
  chatListReducersRegister();
  chatSidebarReducersRegister();
  clientInitReducersRegister();
  deviceReducersRegister();
  emojiReducersRegister();
  joinRequestReducersRegister();
  // Registers no action handler but a subscription to the store. It is tied to the store's reset,
  // so it has to be made anew on each run.
  loginInfoKeep();
  messagePageReducersRegister();
  openChatKeep();
  msgChangeReducersRegister();
  msgReactionReducersRegister();
  msgReadUsersReducersRegister();
  recordReducersRegister();
  sessionKeep();
  settingsReducersRegister();
  uiGlobalReducersRegister();
  userReducersRegister();
}
