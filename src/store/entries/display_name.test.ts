/*
 * Checks which name wins when a user or a chat has several, and what is left when the preferred
 * ones are empty. The fixtures build one user and one group that share the chat id `c1`, so that
 * an alias stored under that chat can be found from the group. The language is loaded before names
 * are read, since translated names are picked by the current language.
 */
import { Map as ImmutableMap } from "immutable";
import { expect, test } from "vitest";
import { type LanguageTag, loadLanguage } from "~/base/text";
import * as dto from "~/dto";
import {
  UiChat,
  UiChatGroup,
  UiChatUser,
  UiProfile,
  UiUser,
  VamuxContext,
  VamuxContextUser,
} from "~/store/records";
import { chatDisplayName, userDisplayName } from "./display_name";

/**
 * The alias lies under `byChat` at `c1`, the id that `group` gives its chat; with another id the
 * lookup would find no alias.
 */
const anna = (friendRemark: string, groupAlias: string) => {
  const groupUserBase = { groupAlias };
  const chatUserBase = dto.make(dto.ChatUserBaseSchema, { groupUserBase });
  return new UiUser({
    userId: "u1",
    userBase: dto.make(dto.UserBaseSchema, { userName: "安娜", userNameI18n: { en: "Anna" } }),
    friendBase: dto.make(dto.FriendBaseSchema, { friendRemark }),
    byChat: ImmutableMap({ c1: new UiChatUser({ chatId: "c1", chatUserBase }) }),
  });
};
/**
 * `groupBase` goes into the protocol message, while `fields` are set on the chat record itself,
 * beside `chatBase`.
 */
const group = (groupBase: object, fields: Partial<UiChat> = {}) =>
  new UiChat({
    chatId: "c1",
    chatBase: dto.make(dto.ChatBaseSchema, { chatType: dto.ChatType.GROUP, groupBase }),
    ...fields,
  });

// In the `zh-Hant` row `userNameI18n` holds only `en`, so the plain `userName` is shown. The last
// row puts a right-to-left override before the alias; it must not reach the view, where it would
// reverse the text that follows.
test.each<[string, UiUser, boolean, LanguageTag, string]>([
  ["the remark before all", anna("Ann", "Boss"), true, "en", "Ann"],
  ["the alias in its group", anna("", "Boss"), true, "en", "Boss"],
  ["no alias where the group has none", anna("", "Boss"), false, "en", "Anna"],
  ["the name in my language", anna("", ""), true, "en", "Anna"],
  ["the plain name for want of another", anna("", ""), true, "zh-Hant", "安娜"],
  ["no marks that turn what stands beside it", anna("", "\u202eBoss"), true, "en", "Boss"],
])("a member shows under %s", async (_, user, groupAllowCustomAlias, language, name) => {
  await loadLanguage(language);
  expect(userDisplayName(user, group({ groupAllowCustomAlias }))).toBe(name);
});

test("a chat shows under my remark, its own name or a default one", async () => {
  await loadLanguage("en");
  const state = new VamuxContext({
    profile: new UiProfile({ userId: "me" }),
    user: new VamuxContextUser({ byId: ImmutableMap({ u1: anna("Ann", "") }) }),
  });
  const groupUserInfo = { groupRemark: "Friends" };
  const remark = { chatUserInfo: dto.make(dto.ChatUserInfoSchema, { groupUserInfo }) };
  const defaults = new UiChatGroup({
    groupNameDefault: "安娜, 鲍勃",
    groupNameDefaultI18n: { en: "Anna, Bob" },
  });
  // `minUserId` is my own id, so the peer is `maxUserId`, `u1`, whose remark "Ann" becomes the
  // name of the chat.
  const privateBase = { minUserId: "me", maxUserId: "u1" };
  // With `ignoreRemark` the group falls back from "Friends" to "Team". The chat without a base
  // gives an empty string, as placeholders are left to `shownChatName`.
  const names = [
    chatDisplayName(state, group({ groupName: "Team" }, remark)),
    chatDisplayName(state, group({ groupName: "Team" }, remark), { ignoreRemark: true }),
    chatDisplayName(state, group({}, { group: defaults })),
    chatDisplayName(state, new UiChat({ chatBase: dto.make(dto.ChatBaseSchema, { privateBase }) })),
    chatDisplayName(state, new UiChat()),
  ];
  expect(names).toEqual(["Friends", "Team", "Anna, Bob", "Ann", ""]);
});
