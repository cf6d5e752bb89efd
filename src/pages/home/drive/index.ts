/** The pages to which the drive's tab leads. They load together. */
export { NormalSpacePage } from "./normal_space_page/NormalSpacePage";
