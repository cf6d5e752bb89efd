/** The pages of a group's announcements, which load together. */
export { GroupAnnouncementAddPage } from "./GroupAnnouncementAddPage";
export { GroupAnnouncementDetailPage } from "./GroupAnnouncementDetailPage";
export { GroupAnnouncementLatestPage } from "./GroupAnnouncementLatestPage";
export { GroupAnnouncementListPage } from "./GroupAnnouncementListPage";
