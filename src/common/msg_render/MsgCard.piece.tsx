/*
 * Shows the card outline in three forms: one to tap with a caption, one with a border and an
 * overlong caption, and one with an overlong head.
 */
import { showInfoToast } from "~/base/toast";
import { longName } from "~/gallery/people";
import { MsgCard } from "./MsgCard";
import { RenderOptions } from "./render_options";

const options = new RenderOptions();

export const piece = (
  <div style={{ display: "grid", gap: 8, padding: 12 }}>
    <MsgCard options={options} caption="个人名片" onTap={() => showInfoToast("张三")}>
      张三
    </MsgCard>
    <MsgCard options={options.with({ showBorder: true })} caption={longName}>
      {longName}
    </MsgCard>
    <MsgCard options={options} head={longName}>
      {longName}
    </MsgCard>
  </div>
);
