/*
 * Shows the button disabled without a count, with a small one, and waiting with a large one.
 */
import { row } from "~/gallery/arrange";
import { ConfirmButton } from "./ConfirmButton";

const nothing = () => {};

export const piece = row(
  <ConfirmButton disabled onTap={nothing} />,
  <ConfirmButton count={3} onTap={nothing} />,
  <ConfirmButton count={12_345} isWaiting onTap={nothing} />,
);
