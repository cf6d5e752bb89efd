/** The cards of people, groups, meetings and files, ready to be sent. */
import { throwingApiClient } from "~/api";
import { serverNowMs } from "~/base/clock";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";
import { type MsgToSend, msgToSend } from "./msg_send";

const WEEK_MS = 7 * 24 * 60 * 60 * 1000;

/** Makes a group's card, with which others may join the group for a week. */
export class GroupCardMakeAction extends action<{ chatId: string }, MsgToSend>() {}

export function cardMsgsReducersRegister() {
  registerReducer(GroupCardMakeAction, async ({ chatId }) =>
    groupCardMsg(
      chatId,
      await throwingApiClient.groupShareLinkGet({
        chatId,
        expiresAt: BigInt(serverNowMs() + WEEK_MS),
        shareType: dto.GroupShareType.CARD,
      }),
    ),
  );
}

export function userCardMsg(userId: string): MsgToSend {
  return msgToSend({ case: "userCard", value: dto.make(dto.MsgUserCardSchema, { userId }) });
}

/** Without a share it only shows the group. */
export function groupCardMsg(chatId: string, share?: dto.GroupShareLinkGetResp): MsgToSend {
  const { groupJoinSession, expiresAt: groupJoinSessionExpiresAt } = share ?? {};
  const card = { chatId, groupJoinSession, groupJoinSessionExpiresAt };
  return msgToSend({ case: "groupCard", value: dto.make(dto.MsgGroupCardSchema, card) });
}

/** With it others find a call or meeting, and may join it. */
export function rtcRoomCardMsg(rtcRoomId: string, rtcRoomBase: dto.RtcRoomBase): MsgToSend {
  const value = dto.make(dto.MsgRtcRoomCardSchema, { rtcRoomId, rtcRoomBase });
  return msgToSend({ case: "rtcRoomCard", value });
}

/** With it those who have access find a folder or file of the drive. */
export function driveCardMsg({ driveNodeId, driveNodeBase }: dto.DriveNode): MsgToSend {
  const { driveNodeType: type, directory, file } = driveNodeBase;
  const { filename, mime } = file.file;
  const about =
    type === dto.DriveNodeType.DRIVE_FILE
      ? { name: filename, mime }
      : { name: directory.directoryName };
  const value = dto.make(dto.MsgDriveCardSchema, { driveNodeId, type, ...about });
  return msgToSend({ case: "driveCard", value });
}
