/** The pages of a complaint, which load together. */
export { ChatComplainMessageSelector } from "./ChatComplainMessageSelector";
export { ChatComplainPage } from "./ChatComplainPage";
export { ChatComplainReasonPage } from "./ChatComplainReasonPage";
export { ChatComplainSpecificReasonPage } from "./ChatComplainSpecificReasonPage";
