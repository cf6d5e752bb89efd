/*
 * A button opens the sheet with a short and a long label; `tell` gets `undefined` both for none
 * and for leaving.
 */
import { button, row, tell } from "~/gallery/arrange";
import { showBottomCheckbox } from "./bottom_checkbox";

export const piece = row(
  button("checkbox sheet", async () => {
    const options = ["文件消息", "Announcements to everybody in the whole group"];
    const choice = await showBottomCheckbox({
      title: "消息类型",
      options: options.map((label) => ({ label, value: label })),
      selected: "文件消息",
    });
    tell(choice?.value);
  }),
);
