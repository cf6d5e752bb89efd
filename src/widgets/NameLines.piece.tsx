/*
 * Shows the lines in a row, once with everything too long and badges beside the name, and once
 * with nothing but a short name.
 */
import { longName } from "~/gallery/people";
import { UserTagBadgesSelector } from "~/widgets/lm_tag_badges/UserTagBadgesSelector";
import { NameLines } from "./NameLines";
import { TapRow } from "./TapRow";

export const piece = (
  <>
    <TapRow>
      <NameLines
        name={longName}
        badges={<UserTagBadgesSelector userId="max" chatId="talk" />}
        detail={`${longName}, ${longName}`}
      />
    </TapRow>
    <TapRow>
      <NameLines name="张三" />
    </TapRow>
  </>
);
