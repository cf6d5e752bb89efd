/*
 * Turns what a member sends into the body of a message, by a switch over its kind. Forwards and
 * the cards of users, groups and meetings are built anew from what the world holds, so their names
 * and pictures don't come from the client. Other kinds pass through as they are.
 */
import type * as dto from "~/dto";
import { Refusal } from "../refusal";
import { groupFromOutside } from "./chat";
import type { Member } from "./member";
import { mergedForward } from "./merge_forward";
import type { MsgBody } from "./msg";
import { cardOf, isExpected, mayKnow, needsPassword } from "./room";
import { sharedGroup } from "./shares";
import type { World } from "./world";

/** What a member sends, with all that he only named by its id. */
export function filledIn(world: World, me: Member, body: dto.MsgContent["body"]): MsgBody {
  switch (body.case) {
    case "mergeForward":
      return mergedForward(world, me, body.value);
    case "userCard": {
      const { id: userId, base } = world.member(body.value.userId);
      const { userName, userAvatar } = base;
      return { case: "userCard", value: { userId, userName, userAvatar } };
    }
    case "groupCard": {
      const { groupJoinSession, chatId } = body.value;
      // The share found for a join session decides the chat. With an empty session, or one without
      // a share, the chat is reached through the sender's own membership in chatId.
      const share = groupJoinSession ? sharedGroup(world, groupJoinSession) : undefined;
      const chat = share?.chat ?? world.membership(me, chatId).chat;
      const { groupName, groupAvatar } = chat.base.groupBase;
      const value = {
        chatId: chat.id,
        groupName: groupName || groupFromOutside(chat).group.groupNameDefault,
        groupAvatar,
        groupJoinSession,
        groupJoinSessionExpiresAt: share?.expiresAt,
      };
      return { case: "groupCard", value };
    }
    case "rtcRoomCard": {
      const room = world.rooms.get(body.value.rtcRoomId);
      // A card lets people in without the password, so whoever needs it himself can't make one.
      const maySend = room && mayKnow(room, me) && (!needsPassword(room) || isExpected(room, me));
      // The test kept in maySend also narrows room, so cardOf never gets undefined.
      if (maySend) return cardOf(room);
      throw new Refusal("会议不存在或你无权分享");
    }
    default:
      return body;
  }
}
