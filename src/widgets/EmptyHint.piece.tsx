import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { EmptyHint } from "./EmptyHint";

export const piece = row(<EmptyHint text="暂无消息" detail={longName} />);
