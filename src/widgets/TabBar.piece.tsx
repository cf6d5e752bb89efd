/*
 * Shows two bars, each with its own kept choice: two tabs that fill the width, and six in a bar
 * that scrolls. Each name is also its tab's value.
 */
import { Kept } from "~/gallery/Kept";
import { TabBar } from "./TabBar";

const tabsOf = (...names: string[]) => names.map((name) => ({ tab: name, name }));

export const piece = (
  <>
    <Kept initial="未读 (35)">
      {(tab, keep) => (
        <TabBar tabs={tabsOf("已读 (10)", "未读 (35)")} current={tab} onSelect={keep} isEven />
      )}
    </Kept>
    <Kept initial="综合">
      {(tab, keep) => (
        <TabBar
          tabs={tabsOf("综合", "消息", "Contacts", "Group chats", "云盘", "图片和视频")}
          current={tab}
          onSelect={keep}
        />
      )}
    </Kept>
  </>
);
