/** The records that messages refer to, and that are drawn with them: names, pictures, quotes, cards. */
import * as dto from "~/dto";

/** Ids, each only once. Empty ones do no harm. */
export class MsgReferences {
  readonly chatIds = new Set<string>();
  /** Users with the chats in which they are seen. */
  readonly chatIdsByUser = new Map<string, Set<string>>();
  readonly quotedMsgIds = new Set<string>();
  readonly departmentIds = new Set<string>();
  readonly stickerIds = new Set<string>();
  readonly rtcRoomIds = new Set<string>();

  constructor(msgs: readonly dto.Msg[]) {
    for (const { msgBase, msgContent, msgPropReply, msgPropReaction } of msgs) {
      this.add(msgBase, msgContent);
      this.quotedMsgIds.add(msgPropReply.replyMsgId);
      const reactionUserIds = msgPropReaction.reactionList.flatMap(({ userIdList }) => userIdList);
      this.addUsers(msgBase.chatId, ...reactionUserIds);
    }
  }

  private add({ chatId, senderId }: dto.MsgBase, { body }: dto.MsgContent): void {
    this.chatIds.add(chatId);
    this.addUsers(chatId, senderId);
    switch (body.case) {
      case "text":
        this.addMentions(chatId, body.value);
        break;
      case "groupAnnouncement":
        this.addMentions(chatId, body.value.msgText);
        break;
      case "sticker":
        this.stickerIds.add(body.value.sticker.stickerId);
        break;
      case "userCard":
        this.addUsers(chatId, body.value.userId);
        break;
      case "groupCard":
        this.chatIds.add(body.value.chatId);
        break;
      case "mergeForward":
        this.addForwarded(body.value);
        break;
      case "rtcRoomCard":
        this.rtcRoomIds.add(body.value.rtcRoomId);
        break;
      case "rtcRoomInvitation":
        this.rtcRoomIds.add(body.value.rtcRoomId);
        this.addUsers(chatId, body.value.operatorId, ...body.value.userIdList);
        break;
      case "chatUpdateNotify":
      case "groupCreateNotify":
        this.addUsers(chatId, body.value.operatorId);
        break;
      case "groupManagerUpdateNotify":
      case "groupMemberBanNotify":
        this.addUsers(chatId, body.value.operatorId, ...body.value.userIdList);
        break;
      case "groupTransferNotify":
        this.addUsers(chatId, body.value.operatorId, body.value.newOwnerId);
        break;
      case "groupMemberQuit":
        this.addUsers(chatId, body.value.operatorId, ...body.value.userIdList);
        if (body.value.isTransfer) this.addUsers(chatId, body.value.newOwnerId);
        break;
      case "groupMemberJoin":
      case "groupMemberJoinRequest":
        this.addJoined(chatId, body.value);
        break;
      case "groupMemberJoinRevokeNotify":
        this.addUsers(chatId, body.value.operatorId, ...body.value.userIdList);
        this.chatIds.add(body.value.option.chatId);
        this.departmentIds.add(body.value.option.departmentId);
    }
  }

  private addUsers(chatId: string, ...userIds: readonly string[]): void {
    for (const userId of userIds) {
      const chatIds = this.chatIdsByUser.get(userId);
      if (chatIds) chatIds.add(chatId);
      else if (userId) this.chatIdsByUser.set(userId, new Set([chatId]));
    }
  }

  private addMentions(chatId: string, { mentionUserList }: dto.MsgText): void {
    this.addUsers(chatId, ...mentionUserList.map(({ userId }) => userId));
  }

  private addForwarded({ chatId, forwardMsgList }: dto.MsgMergeForward): void {
    for (const { msgBase, msgContent, msgReply } of forwardMsgList) {
      this.add(chatId ? dto.change(msgBase, { chatId }) : msgBase, msgContent);
      this.quotedMsgIds.add(msgReply.msgId);
    }
  }

  private addJoined(
    chatId: string,
    joined: dto.MsgGroupMemberJoin | dto.MsgGroupMemberJoinRequest,
  ) {
    const { operatorId, userIdList, chatList, departmentList } = joined;
    this.addUsers(chatId, operatorId, ...userIdList);
    for (const chat of chatList) {
      this.chatIds.add(chat.chatId);
      this.addUsers(chatId, ...chat.userIdList);
    }
    for (const department of departmentList) {
      this.departmentIds.add(department.departmentId);
      this.addUsers(chatId, ...department.userIdList);
    }
  }
}
