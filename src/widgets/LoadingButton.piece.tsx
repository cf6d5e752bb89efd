/*
 * Shows the button ready, busy, and disabled with a long label; busy alone already stops taps.
 */
import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { LoadingButton } from "./LoadingButton";

const nothing = () => {};

export const piece = row(
  <LoadingButton label="登录" onTap={nothing} />,
  <LoadingButton label="登录" busy onTap={nothing} />,
  <LoadingButton label={longName} disabled onTap={nothing} />,
);
