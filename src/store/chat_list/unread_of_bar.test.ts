import { expect, test } from "vitest";
import * as dto from "~/dto";
import { UiProfile, VamuxContext, VamuxContextChat } from "~/store/records";
import { unreadOfBar } from "./unread_of_bar";

test.each([
  [
    { unread: 3n, muted: 5n, show: true },
    { count: 3, muted: false },
  ],
  [
    { unread: 0n, muted: 5n, show: true },
    { count: 5, muted: true },
  ],
  [
    { unread: 0n, muted: 5n, show: false },
    { count: 0, muted: false },
  ],
])("%o unread: the message tab shows %o", ({ unread, muted, show }, expected) => {
  const totalUnread = dto.make(dto.ChatTotalUnreadSchema, {
    chatTotalUnreadCount: unread,
    chatTotalUnreadMuteCount: muted,
  });
  const clientSettings = JSON.stringify({ showMutedChatUnreadBadgerInNavbar: show });
  const userSetting = dto.make(dto.UserSettingSchema, { clientSettings });
  const state = new VamuxContext({
    chat: new VamuxContextChat({ totalUnread }),
    profile: new UiProfile({ userSetting }),
  });
  expect(unreadOfBar(state)).toEqual(expected);
});
