/*
 * Shows a selector row for a user with a long name; `Kept` holds the checked state, false at
 * first, and a tap turns it over.
 */
import * as dto from "~/dto";
import { Kept } from "~/gallery/Kept";
import { busyUser, longName } from "~/gallery/people";
import { ChatSelectorRow } from "./ChatSelectorRow";
import { ChatSelectorUserCell } from "./ChatSelectorUserCell";

export const piece = (
  <Kept initial={false}>
    {(checked, keep) => (
      <ChatSelectorRow multiple checked={checked} onTap={() => keep(!checked)}>
        <ChatSelectorUserCell
          user={dto.make(dto.UserSchema, { userBase: { ...busyUser, userName: longName } })}
        />
      </ChatSelectorRow>
    )}
  </Kept>
);
