/*
 * Three buttons push the text edit route with different props: a single line of at most 30
 * characters, up to five lines with 150, and one without onSave, which makes the field read-only
 * and leaves out the save action and the counter.
 */
import { nav } from "~/base/nav";
import { button, row, tell } from "~/gallery/arrange";
import { longName } from "~/gallery/people";

export const piece = row(
  button("one line", () =>
    nav.push("/common/text_edit", {
      title: "群昵称",
      subtitle: longName,
      hint: "昵称修改后，只会在此群内显示。",
      initText: "小张",
      maxLength: 30,
      maxLines: 1,
      onSave: tell,
    }),
  ),
  button("some lines", () =>
    nav.push("/common/text_edit", {
      title: longName,
      placeholder: "本群已开启进群确认，可留言填写进群原因",
      saveText: "确定",
      maxLength: 150,
      maxLines: 5,
      onSave: tell,
    }),
  ),
  button("only to read", () =>
    nav.push("/common/text_edit", { title: "文件名称", initText: longName, maxLines: 5 }),
  ),
);
