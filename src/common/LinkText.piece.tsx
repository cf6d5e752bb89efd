import { row } from "~/gallery/arrange";
import { LinkText } from "./LinkText";

export const piece = row(
  <LinkText text="[微笑] [没有这个] 看 lumora.example.com 或 https://a.cn/b?c=d 吧" />,
);
