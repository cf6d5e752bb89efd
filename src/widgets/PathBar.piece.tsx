/*
 * Shows a path in both forms. Tapping a step drops those after it: index 1 keeps the first two.
 */
import { Kept } from "~/gallery/Kept";
import { longName } from "~/gallery/people";
import { PathBar } from "./PathBar";

export const piece = [false, true].map((isShort) => (
  <Kept key={String(isShort)} initial={["通讯录", "研发中心", longName, "客户端", "前端组"]}>
    {(steps, keep) => (
      <PathBar steps={steps} isShort={isShort} onTap={(index) => keep(steps.slice(0, index + 1))} />
    )}
  </Kept>
));
