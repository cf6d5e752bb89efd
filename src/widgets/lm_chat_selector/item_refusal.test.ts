/*
 * Checks which entries are refused and which show as taken, against one small store built by
 * applying server records to an empty `VamuxContext`. Each test runs the same seven entries, four
 * people and three groups, through the function it checks, so an unwanted result fails just as a
 * missing one does.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { VamuxContext } from "~/store/records";
import { chatsApply, usersApply } from "~/store/server_records";
import type { ChatSelectorItem } from "~/widgets/item_cell/item";
import type { ChatSelectorOptions } from "./chat_select";
import { isItemTaken, itemRefusal } from "./item_refusal";

const { ADMIN, MEMBER } = dto.GroupRole;
const version = 1n;

/** In "team": ann. In "own" I'm an admin, in "theirs" a member, in "public" nothing. */
const state = [
  {
    userId: "ann",
    chatUserList: [{ chatId: "team", chatUserBase: { chatUserBaseVersion: version } }],
  },
  { userId: "bob" },
  { userId: "shy", disallowCollaborationToMe: true, disallowRtc: true },
  { userId: "mute", disallowRtc: true },
].reduce(
  (next, user) => usersApply(next, [dto.make(dto.UserSchema, user)]),
  chatsApply(
    new VamuxContext(),
    Object.entries({ own: ADMIN, theirs: MEMBER, public: undefined }).map(([chatId, groupRole]) =>
      dto.make(dto.ChatSchema, {
        chatId,
        chatBase: { chatBaseVersion: version, chatType: dto.ChatType.GROUP },
        chatUserBase:
          groupRole === undefined
            ? undefined
            : { chatUserBaseVersion: version, groupUserBase: { groupRole } },
      }),
    ),
  ),
);

/**
 * The type is part of an entry's identity: `group("shy")` below is not the person "shy".
 */
const user = (id: string): ChatSelectorItem => ({ type: "USER", id });
const group = (id: string): ChatSelectorItem => ({ type: "GROUP", id });
const all = [
  ..."ann bob shy mute".split(" ").map(user),
  ..."own theirs public".split(" ").map(group),
];

// Each case lists only the refused, by id; whoever isn't listed must be free to choose. Where
// several reasons hold, the first check wins: "shy" lacks both permissions but gets
// "noCollaboration", and "public" gets "noManager" before membership alone is asked about.
test.each<[string, Partial<ChatSelectorOptions>, Record<string, string>]>([
  ["no conditions", {}, { public: "notMember" }],
  [
    "people who aren't in the team yet",
    { checkInside: "team" },
    { ann: "inside", public: "notMember" },
  ],
  [
    "people who work with me and have the right to meetings",
    { checkCollaboration: true, checkRtc: true },
    { shy: "noCollaboration", mute: "noRtc", public: "notMember" },
  ],
  [
    "people alone",
    { types: ["USER"] },
    { own: "otherKind", theirs: "otherKind", public: "otherKind" },
  ],
  ["groups that I manage", { requireManager: true }, { theirs: "noManager", public: "noManager" }],
])("%s", (_, conditions, refused) => {
  // The conditions are spread last, so that a case can replace `types`.
  const options: ChatSelectorOptions = { from: "recent", types: ["USER", "GROUP"], ...conditions };
  // Ids must differ across people and groups, since they become the keys of one object.
  const found = all.map((item) => [item.id, itemRefusal(state, item, options)] as const);
  expect(Object.fromEntries(found.filter(([, refusal]) => refusal))).toEqual(refused);
});

test("who is inside or fixed shows as chosen", () => {
  const options: ChatSelectorOptions = {
    from: "recent",
    types: ["USER"],
    checkInside: "team",
    fixed: [user("bob"), group("shy")],
  };
  // "ann" is taken as a member of the team and "bob" as fixed.
  const taken = all.filter((item) => isItemTaken(state, item, options));
  expect(taken.map(({ id }) => id)).toEqual(["ann", "bob"]);
});
