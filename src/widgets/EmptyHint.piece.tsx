/*
 * Shows the hint with a long detail, then with a button instead.
 */
import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { EmptyHint } from "./EmptyHint";

export const piece = row(
  <EmptyHint text="暂无消息" detail={longName} />,
  <EmptyHint text="加载失败" button={{ label: "重试", onTap() {} }} />,
);
