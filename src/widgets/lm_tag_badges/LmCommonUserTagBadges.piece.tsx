/*
 * Shows the badges twice: with a user, an owner's role and file ownership, then with a role alone.
 */
import * as dto from "~/dto";
import { row } from "~/gallery/arrange";
import { busyUser } from "~/gallery/people";
import { LmCommonUserTagBadges } from "./LmCommonUserTagBadges";

export const piece = row(
  <LmCommonUserTagBadges userBase={busyUser} groupRole={dto.GroupRole.OWNER} isFileOwner />,
  <LmCommonUserTagBadges groupRole={dto.GroupRole.ADMIN} />,
);
