import { Kept } from "~/gallery/Kept";
import { longName } from "~/gallery/people";
import { PathBar } from "./PathBar";

export const piece = (
  <Kept initial={["通讯录", "研发中心", longName, "前端组"]}>
    {(steps, keep) => <PathBar steps={steps} onTap={(index) => keep(steps.slice(0, index + 1))} />}
  </Kept>
);
