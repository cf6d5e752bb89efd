/*
 * Shows the loading icon, then whatever `icons` exports, so new icons appear here unasked.
 */
import { row } from "~/gallery/arrange";
import * as icons from "./icons";
import { LmIcon } from "./LmIcon";
import { LoadingIcon } from "./LoadingIcon";

export const piece = row(
  <LoadingIcon />,
  ...Object.entries(icons).map(([name, icon]) => <LmIcon key={name} icon={icon} />),
);
