/*
 * Copies a value with its own message, then an empty text.
 */
import { row } from "~/gallery/arrange";
import { CopyIconButton } from "./CopyIconButton";

export const piece = row(
  "123 456 789",
  <CopyIconButton text="123 456 789" told="会议号已复制" />,
  "没有链接",
  <CopyIconButton text="" />,
);
