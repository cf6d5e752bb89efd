/** The pages to which the contacts tab leads. They load together. */
export { DepartmentPage } from "./DepartmentPage";
export { ExternalContactPage } from "./ExternalContactPage";
export { CreatedGroupListPage, JoinedGroupListPage, ManagedGroupListPage } from "./GroupListPage";
