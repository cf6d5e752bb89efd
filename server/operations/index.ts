/** All operations. A new one is an entry in the file of its subject; a new file is a line here. */
import type { GuestOperations, Operations } from "../operation";
import { accountGuestOperations, accountOperations } from "./account";
import { chatOperations } from "./chat";
import { chatListOperations } from "./chat_list";
import { chatMemberOperations } from "./chat_member";
import { chatUnreadOperations } from "./chat_unread";
import { clientGuestOperations, clientOperations } from "./client";
import { codeGuestOperations } from "./code";
import { complaintOperations } from "./complaint";
import { deviceOperations } from "./device";
import { directoryOperations } from "./directory";
import { driveOperations } from "./drive";
import { driveAccessOperations } from "./drive_access";
import { driveSearchOperations } from "./drive_search";
import { emojiOperations } from "./emoji";
import { favoriteOperations } from "./favorite";
import { fileOperations } from "./file";
import { groupOperations } from "./group";
import { groupJoinOperations } from "./group_join";
import { groupSettingsOperations } from "./group_settings";
import { historyOperations } from "./history";
import { loginByPhoneGuestOperations, loginByPhoneOperations } from "./login_by_phone";
import { msgOperations } from "./msg";
import { msgReactionOperations } from "./msg_reaction";
import { msgReadOperations } from "./msg_read";
import { rtcMemberOperations } from "./rtc_member";
import { rtcMsgOperations } from "./rtc_msg";
import { rtcRoomOperations } from "./rtc_room";
import { searchOperations } from "./search";
import { secondFactorOperations } from "./second_factor";
import { sessionGuestOperations, sessionOperations } from "./session";
import { userOperations } from "./user";

/**
 * What can be called without being signed in. These handlers get a guest, with the world and the
 * details of his device and client, but no member. Account, client, phone login and session each
 * export two sets, and the one that goes here decides that an operation is open to guests.
 */
export const guestOperations: GuestOperations = {
  ...accountGuestOperations,
  ...clientGuestOperations,
  ...codeGuestOperations,
  ...loginByPhoneGuestOperations,
  ...sessionGuestOperations,
};

/**
 * What needs a signed-in member, whom the handlers get as me. Spreading lets a later entry replace
 * an earlier one of the same name without any error, so each name may occur in one subject only.
 * The subjects satisfy the same type with just their own part, so the type doesn't notice when a
 * line is left out here; its operations would simply be absent.
 */
export const operations: Operations = {
  ...accountOperations,
  ...chatOperations,
  ...chatListOperations,
  ...chatMemberOperations,
  ...chatUnreadOperations,
  ...clientOperations,
  ...complaintOperations,
  ...deviceOperations,
  ...directoryOperations,
  ...driveOperations,
  ...driveAccessOperations,
  ...driveSearchOperations,
  ...emojiOperations,
  ...favoriteOperations,
  ...fileOperations,
  ...groupOperations,
  ...groupJoinOperations,
  ...groupSettingsOperations,
  ...historyOperations,
  ...loginByPhoneOperations,
  ...msgOperations,
  ...msgReactionOperations,
  ...msgReadOperations,
  ...rtcMemberOperations,
  ...rtcMsgOperations,
  ...rtcRoomOperations,
  ...searchOperations,
  ...secondFactorOperations,
  ...sessionOperations,
  ...userOperations,
};
