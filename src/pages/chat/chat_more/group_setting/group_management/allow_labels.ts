import { translator } from "~/base/text";

const t = translator(
  "pages.chat.chat_more.group_setting.group_setting_management_permission.allow_role",
);

/** Who may do something in a group, by the numbers of `GroupAllowType`. */
export const allowLabels = () => [t("all", "所有成员"), t("admin", "仅群主和管理员")];
