/*
 * Checks which lines a card shows and how date fields are read. For the card, shown fills a store
 * with one organisation and one user, runs userCardFields and flattens the result to text. The
 * table calls it twice for each order of keys, without a chat and with one.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { orgUpsertMany } from "~/store/entries/directory_upsert";
import { VamuxContext } from "~/store/records";
import { usersApply } from "~/store/server_records";
import { fieldTimeMs, userCardFields } from "./user_card_fields";

const { URL, SELECT } = dto.UserCustomFieldType;

/** A card shows these fields: one line for each, as "label: value". */
function shown(fieldKeyOrderList: string[], chatId?: string): string[] {
  // "room" has a definition but no value below, and "size" is a selection without options, so
  // neither may reach the card.
  const orgBase = dto.make(dto.OrgBaseSchema, {
    userCustomFieldMetaList: [
      { fieldKey: "post", fieldName: "职位" },
      { fieldKey: "room", fieldName: "房间" },
      {
        fieldKey: "team",
        fieldName: "小组",
        fieldType: SELECT,
        fieldValueOptionList: [{ fieldKey: "a", fieldValue: "a.example", fieldType: URL }],
      },
      { fieldKey: "size", fieldName: "尺码", fieldType: SELECT },
    ],
    userCardMeta: { fieldKeyOrderList },
  });
  // The orgId "0" ties the user to the organisation stored below. "team" holds the key of an
  // option, whose text and kind the card must show instead.
  const bob = dto.make(dto.UserSchema, {
    userId: "bob",
    userBase: { userBaseVersion: 1n, orgId: "0", departmentId: "d" },
    departmentBase: { departmentName: "产品部", departmentFullName: "研发/产品部" },
    userInfo: {
      userInfoVersion: 1n,
      userCustomFieldList: [
        { fieldKey: "post", fieldValue: "经理" },
        { fieldKey: "team", fieldValue: "a" },
        { fieldKey: "size", fieldValue: "gone" },
      ],
    },
    friendBase: { friendBaseVersion: 1n, friendRemark: "小李" },
    friendInfo: { friendInfoVersion: 1n, friendIntroImageList: [{ imageWidth: 1n }] },
    chatUserList: [
      {
        chatId: "c",
        chatUserBase: { chatUserBaseVersion: 1n, groupUserBase: { groupAlias: "阿四" } },
      },
    ],
  });
  const state = orgUpsertMany(usersApply(new VamuxContext(), [bob]), [["0", { orgBase }]], {
    createIfMissing: true,
  });
  // An empty value still leaves its space, so notes with one picture and no text give "描述:  1
  // picture" with two spaces.
  return userCardFields(state, "bob", chatId).map(({ label, type, value, images }) =>
    [`${label}: ${value}`, type === URL && "(link)", images && `${images.length} picture`]
      .filter(Boolean)
      .join(" "),
  );
}

// The key for the remark yields two lines, remark and description. "none" has no definition, and
// "F-NEW" has the reserved prefix but isn't known.
test.each([
  [
    "in the organisation's order",
    ["F-FRIEND-REMARK", "F-DEPARTMENT"],
    ["备注: 小李", "描述:  1 picture", "部门: 产品部"],
  ],
  [
    "without those that have no value or aren't known",
    ["room", "post", "none", "F-NEW"],
    ["职位: 经理"],
  ],
  ["with what was chosen, in its own kind", ["team", "size"], ["小组: a.example (link)"]],
])("a card shows the fields %s", (_, keys, lines) => {
  expect(shown(keys)).toEqual(lines);
  expect(shown(keys, "c"), "the alias comes last").toEqual([...lines, "群昵称: 阿四"]);
});

// The bare day is expected at local midnight, so the row holds in whatever time zone the test
// runs. Months count from 0 here, so 2 is March.
test.each([
  ["2021-03-01", new Date(2021, 2, 1).getTime()],
  ["2021-03-01T10:00:00Z", Date.UTC(2021, 2, 1, 10)],
  ["soon", undefined],
])("a date field with %s", (value, time) => expect(fieldTimeMs(value)).toBe(time));
