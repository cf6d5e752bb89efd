/*
 * Two buttons open action sheets: one with a checked, an icon, a danger and an untappable entry,
 * whose result goes to `tell`, the other with 25 entries.
 */
import { iconEdit } from "~/common/icons";
import { button, row, tell } from "~/gallery/arrange";
import { showActionSheet } from "./action_sheet";

export const piece = row(
  button("sheet", async () =>
    tell(
      await showActionSheet([
        { label: "1.0x", checked: true, onTap: () => 1 },
        { label: "编辑", icon: iconEdit, onTap: () => 2 },
        { label: "解散", tone: "danger", onTap: () => 3 },
        { label: "没有权限", tone: "quiet" },
      ]),
    ),
  ),
  button("long sheet", () =>
    showActionSheet(
      Array.from({ length: 25 }, (_, day) => ({ label: `${day + 1}天内有效`, onTap() {} })),
    ),
  ),
);
