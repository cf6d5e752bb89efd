/** What notices tell of me and my devices, and of who is typing. */
import * as dto from "~/dto";
import { messagePageChange } from "~/store/entries/message_page";
import { userUpsert } from "~/store/entries/user_upsert";
import { TypingTime, type VamuxContext } from "~/store/records";
import { setFields } from "~/store/records/patch";

/** Also another version of the settings than a newer one counts: the server has the last word. */
export function ownRecordTake(state: VamuxContext, notice: dto.MsgUserUpdateNotify): VamuxContext {
  const { userId } = state.profile;
  const patch = setFields(notice.user, "userBase", "userInfo");
  const next = userUpsert(state, userId, patch, { createIfMissing: true });
  if (!dto.isSet(notice, "userSetting")) return next;

  const { userSetting } = notice;
  const { userSettingVersion } = next.profile.userSetting ?? {};
  return userSettingVersion === userSetting.userSettingVersion
    ? next
    : next.with({ profile: next.profile.with({ userSetting }) });
}

/** Lists of my devices load again. */
export function onlineDevicesRefresh(state: VamuxContext): VamuxContext {
  const onlineDeviceRefreshId = state.user.onlineDeviceRefreshId + 1n;
  return state.with({ user: state.user.with({ onlineDeviceRefreshId }) });
}

/** Of the chats only the open one shows it. */
export function typingTake(
  state: VamuxContext,
  chatId: string,
  { beginAt, endAt }: dto.MsgUserTyping,
): VamuxContext {
  const { currentChatId, userTyping } = state.uiMessagePage;
  if (chatId !== currentChatId || beginAt < userTyping.beginAt) return state;
  return messagePageChange(state, { userTyping: new TypingTime(beginAt, endAt) });
}
