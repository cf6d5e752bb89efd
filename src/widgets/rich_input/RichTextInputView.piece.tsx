import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { RichInput } from "./RichInput";
import { RichTextInputView } from "./RichTextInputView";
import { richInputSchema } from "./schema";

const writing = new RichInput([
  richInputSchema.text("看看这个 "),
  richInputSchema.node("mention", { userId: "u1", userName: longName, isInChat: true }),
  richInputSchema.node("mention", { userId: "u2", userName: "不在这里的人" }),
  richInputSchema.text(" 下一行\n还有一行"),
]);

export const piece = row(
  <RichTextInputView input={writing} label="输入消息" />,
  <RichTextInputView input={new RichInput()} label="输入消息" />,
);
