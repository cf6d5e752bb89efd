/*
 * Shows a chosen row, one not chosen, and a disabled one that has no tap.
 */
import { CellGroup } from "./CellGroup";
import { CheckCell } from "./CheckCell";

const nothing = () => {};

export const piece = (
  <CellGroup title="单选">
    <CheckCell title="简体中文" checked onTap={nothing} />
    <CheckCell title="English" checked={false} onTap={nothing} />
    <CheckCell title="不能选" checked={false} disabled />
  </CellGroup>
);
