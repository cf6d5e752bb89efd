/*
 * Shows a searchable list of 65 made-up people, loaded in pages of 30 through an action that
 * answers late. Searching for "?" leaves nothing to load, which is how the prompt is reached.
 */
import { useState } from "react";
import { delayMs } from "~/base/delay";
import type { ListPage } from "~/base/list_page";
import { Refusal } from "~/base/refusal";
import { usePagedLoader } from "~/common/usePagedLoader";
import { room } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";
import { PagedList } from "./PagedList";
import { SearchBar } from "./SearchBar";
import { TapRow } from "./TapRow";

const people = Array.from({ length: 65 }, (_, index) => `${index + 1} ${longName}`);

class PeopleSearchAction extends action<{ search: string; skip: bigint }, ListPage<string>>() {}

/** The last page fails every other time. */
let isBroken = false;
registerReducer(PeopleSearchAction, async ({ search, skip }) => {
  await delayMs(500);
  // At skip 60 the first try sets this and fails, the retry clears it and succeeds. A request for
  // any other page clears it too.
  isBroken = skip === 60n && !isBroken;
  if (isBroken) throw new Refusal();
  const found = people.filter((person) => person.includes(search));
  const begin = Number(skip);
  // Of 65 found, skip 30 gives 30 and more to come, as 65 > 60; skip 60 gives the last 5.
  return { items: found.slice(begin, begin + 30), hasMore: found.length > begin + 30 };
});

function People() {
  const [search, setSearch] = useState("");
  const found = usePagedLoader(
    {
      load: search === "?" ? undefined : (skip) => new PeopleSearchAction({ search, skip }),
      keyOf: (person) => person,
      typingPauseMs: 300,
    },
    [search],
  );
  return (
    <>
      <SearchBar value={search} placeholder="搜索" onChanged={setSearch} />
      <PagedList list={found} emptyText="没有找到" prompt="输入姓名">
        {(person) => <TapRow>{person}</TapRow>}
      </PagedList>
    </>
  );
}

export const piece = room(<People />);
