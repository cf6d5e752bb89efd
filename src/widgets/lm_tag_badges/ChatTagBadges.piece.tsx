/*
 * Shows the badges of a single sample group, found by its id.
 */
import { row } from "~/gallery/arrange";
import { publicGroupId } from "~/gallery/people";
import { ChatTagBadges } from "./ChatTagBadges";

export const piece = row(<ChatTagBadges chatId={publicGroupId} />);
