/*
 * Shows an empty TextField with a long placeholder, then a PasswordInput that begins with a text,
 * so its eye has something to reveal.
 */
import { row } from "~/gallery/arrange";
import { Kept } from "~/gallery/Kept";
import { longName } from "~/gallery/people";
import { PasswordInput } from "./PasswordInput";
import { TextField } from "./TextField";

export const piece = row(
  <Kept initial="">
    {(text, keep) => <TextField value={text} placeholder={longName} onChanged={keep} />}
  </Kept>,
  <Kept initial="demo1234">
    {(text, keep) => <PasswordInput value={text} placeholder="密码" onChanged={keep} />}
  </Kept>,
);
