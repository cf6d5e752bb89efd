/*
 * Shows a switch that keeps its state, and two disabled ones: one that is on and explains itself
 * by a toast when tapped, one that is off and has no such answer.
 */
import { showInfoToast } from "~/base/toast";
import { Kept } from "~/gallery/Kept";
import { CellGroup } from "./CellGroup";
import { SwitchCell } from "./SwitchCell";

const nothing = () => {};

export const piece = (
  <CellGroup>
    <Kept initial={true}>
      {(isOn, keep) => <SwitchCell title="消息免打扰" isOn={isOn} onChanged={keep} />}
    </Kept>
    <SwitchCell
      title="置顶聊天"
      subtitle="只有群主可以更改"
      isOn
      disabled
      onChanged={nothing}
      onDisabledTap={() => showInfoToast("你不是群主")}
    />
    <SwitchCell title="关着的" isOn={false} disabled onChanged={nothing} />
  </CellGroup>
);
