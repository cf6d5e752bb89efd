/*
 * Brings members into groups and takes them out again. People come in by being added, through a
 * shared session or by joining a public group, and each way either adds them at once or posts a
 * request for the managers. That request message is the only record of a pending join: confirming
 * reads the people, the inviter and the source back from its body. Taking back an addition
 * likewise works from the notice that announced it.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { Refusal } from "../refusal";
import { type Chat, chatSeenBy, groupFromOutside } from "../world/chat";
import { addMembers, type Invitees, idsOf, inviteesOf, removeMembers } from "../world/groups";
import type { Member } from "../world/member";
import { type ChatMsg, msgSeenBy } from "../world/msg";
import { postMsg } from "../world/posting";
import {
  checkAbove,
  checkAllowed,
  checkManager,
  checkMayInvite,
  checkOrganisation,
  groupMembership,
  isManager,
} from "../world/rights";
import { addShare, sharedGroup } from "../world/shares";
import type { World } from "../world/world";

const { GROUP_JOIN_BY_ADD, GROUP_JOIN_BY_SEARCH } = dto.GroupJoinSource;

/**
 * The way a group was shared decides the source recorded for those who join by it. It is fixed
 * when the share is made, and groupJoin reads it from there.
 */
const sources = {
  [dto.GroupShareType.LINK]: dto.GroupJoinSource.GROUP_JOIN_BY_LINK,
  [dto.GroupShareType.QR_CODE]: dto.GroupJoinSource.GROUP_JOIN_BY_SCAN_QR_CODE,
  [dto.GroupShareType.CARD]: dto.GroupJoinSource.GROUP_JOIN_BY_GROUP_CARD,
};

export const groupJoinOperations = {
  groupMemberListUpdate({ world, me }, request) {
    const mine = groupMembership(world, me, request.chatId);
    const { chat } = mine;
    if (request.isRemove) {
      // Removing goes by the caller's rank against those he removes, while adding goes by the
      // group's setting and further checks on the invitees.
      checkAbove(mine, request.userIdList);
      const source = dto.GroupQuitSource.BY_REMOVE;
      removeMembers(world, chat, me, request.userIdList, (userIdList) => ({
        case: "groupMemberQuit",
        value: { userIdList, operatorId: me.id, source },
      }));
      return { needToConfirm: false };
    }
    checkAllowed(mine, "groupAllowAddMemberAndShare");
    const { userIdList, addDepartmentIdList, addChatIdList } = request;
    const asked = {
      userIds: userIdList,
      departmentIds: addDepartmentIdList,
      chatIds: addChatIdList,
    };
    checkMayInvite(world, me, userIdList);
    const invitees = inviteesOf(world, me, asked, chat);
    checkOrganisation(world, chat, idsOf(invitees));
    // This can only be told once departments and chats have been resolved into people, since a
    // request that names several of them may still bring nobody new.
    if (!idsOf(invitees).length) throw new Refusal("所选人员已全在群聊内", "nobodyToAdd");

    // A manager's own additions need no confirmation, even in a group that asks for it. The client
    // learns from the answer which of the two happened.
    const needToConfirm = chat.base.groupBase.groupJoinConfirm && !isManager(mine);
    const { groupJoinNote } = request;
    if (needToConfirm) {
      requestToJoin(world, chat, me, { invitees, groupJoinNote, source: GROUP_JOIN_BY_ADD });
    } else addMembers(world, chat, me, invitees);
    return { needToConfirm };
  },

  groupShareLinkGet({ world, me }, { chatId, expiresAt, shareType }) {
    const mine = groupMembership(world, me, chatId);
    checkAllowed(mine, "groupAllowAddMemberAndShare");
    const { session, link, qr } = addShare(world, {
      what: mine.chat,
      sharedBy: me,
      source: sources[shareType],
      expiresAt,
    });
    return { groupJoinSession: session, groupShareLink: link, groupShareLinkQr: qr, expiresAt };
  },

  groupGetByJoinSession({ world, me }, { groupJoinSession }) {
    const { chat } = sharedGroup(world, groupJoinSession);
    // A member gets the chat as he sees it, anybody else only the view from outside.
    const mine = me.chats.get(chat.id);
    return { chat: mine ? chatSeenBy(mine) : groupFromOutside(chat) };
  },

  /** With a session that someone shared, or into a public group. */
  groupJoin({ world, me }, { groupJoinSession, chatId, groupJoinNote }) {
    // A session goes before a chat id, which is then ignored. Whether the group is public matters
    // only without a session.
    const shared = groupJoinSession ? sharedGroup(world, groupJoinSession) : undefined;
    const chat = shared?.chat ?? world.chats.get(chatId);
    // An unknown group and one that isn't public get the same refusal, so the answer doesn't tell
    // them apart.
    if (!chat || !(shared || chat.base.groupBase.groupIsPublic)) throw new Refusal("群聊不存在");
    if (chat.base.groupBase.groupIsDisbanded) throw new Refusal("群聊已解散", "groupDisbanded");
    if (chat.members.has(me.id)) throw new Refusal("你已在该群聊内", "alreadyInGroup");

    const invitees = dto.make(dto.MsgGroupMemberJoinSchema, { userIdList: [me.id] });
    const source = shared?.source ?? GROUP_JOIN_BY_SEARCH;
    // Whoever shared the session counts as the one who adds the newcomer, and so may later take
    // this back through revocable. Without a session the member brings himself in.
    const operator = shared?.sharedBy ?? me;
    const needVerify = chat.base.groupBase.groupJoinConfirm;
    if (needVerify) requestToJoin(world, chat, operator, { invitees, groupJoinNote, source });
    else addMembers(world, chat, operator, invitees, source);
    return { needVerify };
  },

  groupMemberJoinInvitationConfirm({ world, me }, { joinRequestMsgId, allow }) {
    const msg = world.msgFor(me, joinRequestMsgId);
    const mine = world.membership(me, msg.chat.id);
    checkManager(mine);
    const { body } = msg.content;
    if (body.case !== "groupMemberJoinRequest") throw new Refusal("申请不存在");
    // The first decision stands: a second manager who answers the same request is refused, and
    // nobody is added twice.
    if (body.value.isConfirmed) throw new Refusal("该申请已处理");

    const decision = { isConfirmed: true, isAllowed: allow, confirmUserId: me.id };
    // The decision is stored in the message before it is pushed, so the managers' clients show the
    // request as settled.
    msg.content = dto.change(msg.content, {
      msgContentVersion: world.newVersion(),
      body: { case: body.case, value: dto.change(body.value, decision) },
    });
    for (const { member } of managersOf(mine.chat)) world.push(member, msgSeenBy(msg, member));
    if (allow) {
      // The members are added in the name of the one who asked, not of the manager who confirms.
      // The request's body has the lists of users, departments and chats that addMembers expects,
      // so it serves as the invitees.
      const { operatorId, source } = body.value;
      addMembers(world, mine.chat, world.member(operatorId), body.value, source);
    }
    return {};
  },

  /** What a notice about new members still allows to take back: for managers and the inviter. */
  groupMemberJoinRevokeOptionGet: ({ world, me }, { msgId }) => ({
    optionList: revocable(me, world.msgFor(me, msgId)).map(({ option }) => option),
  }),

  groupMemberJoinRevoke({ world, me }, { msgId, option }) {
    const msg = world.msgFor(me, msgId);
    // The client's option only selects among those computed afresh from the notice. The ids to
    // remove come from that computation, so rights and membership are those of this moment.
    const known = revocable(me, msg).find((other) => keyOf(other.option) === keyOf(option));
    if (!known) throw new Refusal("这些成员已不在群内或没有权限");
    removeMembers(world, msg.chat, me, known.userIds, (userIdList) => ({
      case: "groupMemberJoinRevokeNotify",
      value: { operatorId: me.id, option, userIdList },
    }));
    return {};
  },
} satisfies Operations;

function requestToJoin(
  world: World,
  chat: Chat,
  operator: Member,
  request: { invitees: Invitees; groupJoinNote: string; source: dto.GroupJoinSource },
): void {
  // The separate lists keep who came by which department or chat, which confirming passes on to
  // addMembers; the total list has all of them in one.
  const { invitees, groupJoinNote, source } = request;
  const { userIdList, departmentList, chatList } = invitees;
  postMsg(world, chat, operator, {
    msgStatus: dto.MsgStatus.VISIBLE_ADMIN_IN_MODAL,
    body: {
      case: "groupMemberJoinRequest",
      value: {
        chatId: chat.id,
        groupJoinNote,
        source,
        operatorId: operator.id,
        totalUserIdList: idsOf(invitees),
        userIdList,
        departmentList,
        chatList,
      },
    },
  });
}

function managersOf(chat: Chat) {
  return [...chat.members.values()].filter(isManager);
}

/** The parts of a notice about new members that may be taken back, with the members of each. */
function revocable(me: Member, { content, chat }: ChatMsg) {
  const { body } = content;
  if (body.case !== "groupMemberJoin") return [];
  const { operatorId, userIdList, departmentList, chatList } = body.value;
  // Only the member who added them or a manager gets options; for others the list is empty, which
  // groupMemberJoinRevoke turns into a refusal.
  if (operatorId !== me.id && !isManager(chat.members.get(me.id))) return [];
  const { groupOwnerId } = chat.info.groupInfo;
  // Those who have left and the owner are taken out of each part. If a department brought a, b and
  // the later owner, and b has left, its option covers a alone. Parts with nobody left are dropped
  // below.
  const option = (fields: RevokeOption, userIds: readonly string[]) => ({
    option: dto.make(dto.GroupMemberJoinRevokeOptionSchema, fields),
    userIds: userIds.filter((id) => chat.members.has(id) && id !== groupOwnerId),
  });
  return [
    ...userIdList.map((userId) => option({ userId }, [userId])),
    ...departmentList.map((part) => option({ departmentId: part.departmentId }, part.userIdList)),
    ...chatList.map((part) => option({ chatId: part.chatId }, part.userIdList)),
  ].filter(({ userIds }) => userIds.length > 0);
}

type RevokeOption = MessageInitShape<typeof dto.GroupMemberJoinRevokeOptionSchema>;

/**
 * Each option built by revocable has just one of the three fields set, so the first that isn't
 * empty identifies it.
 */
function keyOf({ userId, departmentId, chatId }: dto.GroupMemberJoinRevokeOption): string {
  return userId || departmentId || chatId;
}
