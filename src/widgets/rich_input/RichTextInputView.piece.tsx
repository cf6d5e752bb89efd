/*
 * Shows the text input twice: filled with mentions, a picture and several lines, and empty with
 * only its label.
 */
import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { pictureLine } from "./msg_text";
import { RichInput } from "./RichInput";
import { RichTextInputView } from "./RichTextInputView";
import { richInputSchema } from "./schema";

const size = { width: 1600, height: 60 };
/**
 * A picture made in code, 1600 by 60, far wider than high.
 */
const strip = new File(
  [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${size.width}" height="${size.height}">`,
    '<rect width="100%" height="100%" fill="teal"/></svg>',
  ],
  "strip.svg",
  { type: "image/svg+xml" },
);
const large = { file: strip, ...size };

/**
 * The second mention leaves `isInChat` at the schema's default of false, so both kinds of mention
 * are seen.
 */
const writing = new RichInput([
  richInputSchema.text("看看这个 "),
  richInputSchema.node("mention", { userId: "u1", userName: longName, isInChat: true }),
  richInputSchema.node("mention", { userId: "u2", userName: "不在这里的人" }),
  richInputSchema.text(" 下一行"),
  ...pictureLine({ dominantColor: "#008080", large, thumb: large }),
  richInputSchema.text("还有一行"),
]);

export const piece = row(
  <RichTextInputView input={writing} label="输入消息" />,
  <RichTextInputView input={new RichInput()} label="输入消息" />,
);
