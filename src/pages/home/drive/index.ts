/** The pages to which the drive's tab leads. They load together. */
export { AccessChangeConfirmPage } from "./access_change_confirm/AccessChangeConfirmPage";
export { AccessUpdatePage } from "./access_update_page/AccessUpdatePage";
export { FileDetailPage } from "./file_detail/FileDetailPage";
export { FileLocationPage } from "./file_detail/FileLocationPage";
export { FileProgressPage } from "./file_progress/FileProgressPage";
export { NormalSpacePage } from "./normal_space_page/NormalSpacePage";
export { DrivePathSelectPage } from "./path_select/DrivePathSelectPage";
