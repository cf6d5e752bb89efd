/** The search and the choice of folders for it. They load together. */
export { DirectorySelectedDetailPage } from "./directory_select/DirectorySelectedDetailPage";
export { DirectorySelectPage } from "./directory_select/DirectorySelectPage";
export { SearchGlobalPage } from "./SearchGlobalPage";
