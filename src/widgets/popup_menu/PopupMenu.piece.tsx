/*
 * Gallery buttons that open the popup menu at a touched point, beside a button, and with more
 * entries than usual.
 */
import { iconDelete, iconNotificationClose, iconStickOnTop } from "~/common/icons";
import { button, row, tell } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { type PopupEntry, popupMenuShow } from "./PopupMenu";

const entries: readonly PopupEntry<string>[] = [
  { value: "top", label: "置顶", icon: iconStickOnTop },
  { value: "mute", label: "消息免打扰", icon: iconNotificationClose },
  { value: "delete", label: "删除", icon: iconDelete, disabled: true },
];

/**
 * The first passes the click's window coordinates as the anchor, the others the button element
 * itself; 25 entries and an overlong label try the panel's limits.
 */
export const piece = row(
  button("menu", async ({ clientX: x, clientY: y }) =>
    tell(await popupMenuShow({ x, y }, entries)),
  ),
  button("menu of a button", ({ currentTarget }) =>
    popupMenuShow(currentTarget, [...entries, { label: longName }]),
  ),
  button("long menu", ({ currentTarget }) =>
    popupMenuShow(
      currentTarget,
      Array.from({ length: 25 }, (_, index) => ({ label: `第${index + 1}项` })),
    ),
  ),
);
