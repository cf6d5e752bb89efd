/*
 * Shows a tick that can be toggled beside a long name, and an invalid one that stays unticked.
 */
import { row } from "~/gallery/arrange";
import { Kept } from "~/gallery/Kept";
import { longName } from "~/gallery/people";
import { CheckLine } from "./CheckLine";

export const piece = row(
  <Kept initial={false}>
    {(checked, keep) => (
      <CheckLine checked={checked} onChange={() => keep(!checked)}>
        {longName}
      </CheckLine>
    )}
  </Kept>,
  <CheckLine checked={false} aria-invalid readOnly>
    还没有同意
  </CheckLine>,
);
