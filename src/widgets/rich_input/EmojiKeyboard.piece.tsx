/*
 * Shows the emoji keyboard with a text input, both on one `RichInput`, so taps write into it.
 */
import { room } from "~/gallery/arrange";
import { EmojiKeyboard } from "./EmojiKeyboard";
import { RichInput } from "./RichInput";
import { RichTextInputView } from "./RichTextInputView";

const input = new RichInput();

export const piece = room(
  <>
    <RichTextInputView input={input} label="输入消息" />
    <EmojiKeyboard input={input} />
  </>,
);
