import { page, type Route } from "~/widgets/navigator/route";
import { SplashPage } from "./splash/SplashPage";

/** Every page by its name. The first belongs to the app's first script; the others load when opened. */
export const routes: Readonly<Record<string, Route>> = {
  "/splash": { load: () => SplashPage, args: { home: "object?" }, motion: "none" },
  "/login": page(() => import("./login/LoginPage"), "LoginPage", {}, "none"),
  "/login/setting": page(() => import("./login/setting/LoginSettingPage"), "LoginSettingPage", {}),
  "/home": page(() => import("./home/HomePage"), "HomePage", {}, "none"),
  "/home/message/customGroupList": page(
    () => import("./home/message/custom_group/CustomGroupListPage"),
    "CustomGroupListPage",
    {},
  ),
  "/home/message/loginDevice": page(
    () => import("./home/message/login_device/ManageLoginDevicePage"),
    "ManageLoginDevicePage",
    {},
  ),

  "/chat": page(() => import("./chat/ChatPage"), "ChatPage", {}),
  "/chat/mention": page(
    () => import("~/widgets/lm_chat_selector/MentionMemberPicker"),
    "MentionMemberPicker",
    { chatId: "string", mentionAllAllowed: "boolean", title: "string", emptyText: "string" },
    "rise",
  ),
  "/common/webview": page(() => import("~/widgets/lm_webview/LmWebViewPage"), "LmWebViewPage", {
    url: "string",
    title: "string?",
  }),
  "/common/text_edit": page(
    () => import("~/widgets/lm_text_edit_page/LmTextEditPage"),
    "LmTextEditPage",
    {
      title: "string",
      onSave: "function",
      subtitle: "string?",
      initText: "string?",
      placeholder: "string?",
      hint: "string?",
      saveText: "string?",
      maxLength: "number?",
      maxLines: "number?",
    },
  ),
};
