/*
 * Shows the button enabled, disabled and with a long label; taps do nothing.
 */
import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { TextButton } from "./TextButton";

const nothing = () => {};

export const piece = row(
  <TextButton label="添加" onTap={nothing} />,
  <TextButton label="移除" disabled onTap={nothing} />,
  <TextButton label={longName} onTap={nothing} />,
);
