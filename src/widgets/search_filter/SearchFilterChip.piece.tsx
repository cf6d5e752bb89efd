/*
 * Shows the filter chip in both states: one starts with a choice that can be cleared and made
 * again by a tap, the other stays without one.
 */
import { iconCalendar, iconUser } from "~/common/icons";
import { row } from "~/gallery/arrange";
import { Kept } from "~/gallery/Kept";
import { SearchFilterChip } from "./SearchFilterChip";

export const piece = row(
  <Kept<string | undefined> initial="已选 300 名用户">
    {(chosen, keep) => (
      <SearchFilterChip
        icon={iconUser}
        label="来自用户"
        chosen={chosen}
        onTap={() => keep("已选 1 名用户")}
        onClear={() => keep(undefined)}
      />
    )}
  </Kept>,
  <SearchFilterChip icon={iconCalendar} label="筛选时间" onTap={() => {}} onClear={() => {}} />,
);
