/*
 * A switch opens and closes the bar, which starts open. Its four actions share an empty handler,
 * and the first is disabled. Their labels have to differ, since the bar takes each label as its
 * React key.
 */
import { iconDelete, iconEdit, iconScan, iconStickOnTop } from "~/common/icons";
import { Kept } from "~/gallery/Kept";
import { SwitchCell } from "./cell/SwitchCell";
import { SelectionBar } from "./SelectionBar";

const nothing = () => {};

export const piece = (
  <Kept initial={true}>
    {(isOpen, keep) => (
      <>
        <SwitchCell title="选择" isOn={isOpen} onChanged={keep} />
        <SelectionBar
          isOpen={isOpen}
          actions={[
            { icon: iconScan, label: "分享", disabled: true, onTap: nothing },
            { icon: iconStickOnTop, label: "移动到", onTap: nothing },
            { icon: iconEdit, label: "Delete permanently", onTap: nothing },
            { icon: iconDelete, label: "Download", onTap: nothing },
          ]}
        />
      </>
    )}
  </Kept>
);
