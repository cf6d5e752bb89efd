/** The pages on which a group is run, which load together. */
export { GroupMemberBanPage } from "./GroupMemberBanPage";
export { GroupSettingManagementEnterPage } from "./GroupSettingManagementEnterPage";
export { GroupSettingManagementPage } from "./GroupSettingManagementPage";
export { GroupSettingManagementPermissionPage } from "./GroupSettingManagementPermissionPage";
export { GroupSettingManagerPage } from "./GroupSettingManagerPage";
