/*
 * Shows the three tones of a button row, the first by default.
 */
import { CellGroup } from "./CellGroup";
import { NavCell } from "./NavCell";

const nothing = () => {};

export const piece = (
  <CellGroup>
    <NavCell title="切换账号" onTap={nothing} />
    <NavCell title="打开文件" tone="primary" onTap={nothing} />
    <NavCell title="退出登录" tone="danger" onTap={nothing} />
  </CellGroup>
);
