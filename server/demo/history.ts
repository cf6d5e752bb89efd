/*
 * Plays written talks into the world as chats. A script is parsed into timed lines, generated
 * daily reports are mixed in and sorted by time, the chat is created, and each line is posted
 * through the same call that live messages take. The world's clock is shared state: it is moved to
 * each line's time while a talk runs and put back to the real one afterwards. Only then are read
 * positions, unread counts and list flags set, because they depend on the finished message list.
 */
import * as dto from "~/dto";
import type { Chat, Membership } from "../world/chat";
import { allMembers, type Department } from "../world/department";
import { createGroup, inviteesOf, privateChat } from "../world/groups";
import type { Member } from "../world/member";
import { isMentioned, textOf } from "../world/msg";
import { postMsg } from "../world/posting";
import { ownOrgId, type World } from "../world/world";
import { bodyOf } from "./msg_body";
import { picture } from "./pictures";
import { emblem } from "./portraits";
import { type Talk, tasks } from "./talks";

const { GROUP_ALLOW_ADMIN, GROUP_ALLOW_ALL } = dto.GroupAllowType;

interface Line {
  readonly at: number;
  readonly name: string;
  readonly text: string;
}

/** Lets the members of a talk say all its lines, each at its time. */
export function hold(world: World, talk: Talk): void {
  // Scripts name people by userName, so names have to be unique: of two members with the same
  // name, the later one would take all the lines.
  const byName = new Map(
    [...world.members.values()].map((member) => [member.base.userName, member]),
  );
  // The "*" in a talk stands for the own organisation only; partners from outside must be named
  // one by one.
  const everyone = [...byName.values()].filter(({ base }) => base.orgId === ownOrgId);
  const department = [...world.departments.values()].find(
    ({ base }) => base.departmentName === talk.department,
  );
  const staff = department ? allMembers(department) : [];
  const invited = talk.members
    .split(" ")
    .flatMap((name) => (name === "*" ? everyone : [byName.get(name) as Member]));
  // The set drops people who are both named and in the department, and keeps the first mention. So
  // the first name in the talk stays in front, and groupOf makes that person the owner.
  const members = [...new Set([...invited, ...staff])] as [Member, Member];
  const lines = [...linesOf(talk.lines), ...reports(talk)].sort((a, b) => a.at - b.at);

  // The chat is created one minute before its first line, so what creation stamps with the world's
  // clock sorts ahead of the conversation.
  world.now = () => (lines[0]?.at ?? Date.now()) - 60_000;
  const chat = talk.group
    ? groupOf(world, talk, members, department)
    : privateChat(world, ...members).chat;
  for (const { at, name, text } of lines) {
    // The clock has to move before bodyOf and postMsg run: a forwarded chat record compares it
    // with the times of other messages.
    world.now = () => at;
    // A leading "↩ " makes the line a reply to whatever message is last in the chat just before
    // this one is posted.
    const isReply = text.startsWith("↩ ");
    const sender = byName.get(name) as Member;
    postMsg(world, chat, sender, {
      body: bodyOf(world, sender, text.replace("↩ ", ""), members),
      replyMsgId: isReply ? chat.msgs.at(-1)?.id : undefined,
    });
  }
  world.now = Date.now;

  for (const membership of chat.members.values()) {
    const { userName } = membership.member.base;
    settle(world, membership, {
      unread: talk.unread?.[userName] ?? 0,
      isStickOnTop: talk.pinnedBy?.includes(userName),
      isMuteNotification: talk.mutedBy?.includes(userName),
    });
  }
}

/**
 * The first member becomes the owner, and the others are invited. A department makes it a
 * department chat; "news" lets only admins write, and "partners" admits people from outside.
 */
function groupOf(
  world: World,
  { group: groupName = "", kind }: Talk,
  [owner, ...members]: [Member, ...Member[]],
  department?: Department,
): Chat {
  const chat = createGroup(world, {
    owner,
    invitees: inviteesOf(world, owner, { userIds: members.map(({ id }) => id) }),
    groupName,
    groupAvatar: picture(world, groupName, () => emblem(groupName.length)),
    chatType: department ? dto.ChatType.DEPARTMENT : dto.ChatType.GROUP,
    info: {
      groupAllowExternalMember: kind === "partners",
      groupAllowSendMsg: kind === "news" ? GROUP_ALLOW_ADMIN : GROUP_ALLOW_ALL,
    },
  });
  const groupBase = dto.change(chat.base.groupBase, {
    groupDepartmentId: department?.id,
    groupIsPublic: kind === "public",
    groupJoinConfirm: kind === "public",
  });
  chat.base = dto.change(chat.base, { groupBase });
  // The owner is not in this list, so the past is hidden from 52 people upwards.
  if (members.length > 50) hidePast(chat); // a notice that names all of them
  return chat;
}

/**
 * Messages are numbered from 1, so with two in the chat the lowest number a member may see becomes
 * 3, that of the next message.
 */
function hidePast({ members, msgs }: Chat): void {
  const chatAllowMinSeqId = BigInt(msgs.length + 1);
  for (const membership of members.values()) {
    membership.info = dto.change(membership.info, { chatAllowMinSeqId });
  }
}

/** Reads everything but the latest messages, and arranges the chat in the member's list. */
function settle(
  world: World,
  membership: Membership,
  { unread, ...flags }: { unread: number } & Partial<dto.ChatUserInfo>,
): void {
  const { chat, member } = membership;
  // With 10 messages and 3 unread, the member has read up to number 7. Own messages and ones that
  // don't count also take up numbers, so unreadCount below can be less than 3.
  membership.readSeqId = chat.msgs.length - unread;
  const others = chat.msgs.filter(({ sender, base }) => sender !== member && base.isCountUnread);
  for (const msg of others) {
    if (msg.base.chatSeqId > membership.readSeqId) continue;
    // The first reader creates the record with its version; later readers of the same message only
    // join its set.
    msg.reads ??= { version: world.newVersion(), userIds: new Set() };
    msg.reads.userIds.add(member.id);
  }
  const behind = others.filter(({ base }) => base.chatSeqId > membership.readSeqId);
  membership.unreadCount = behind.length;
  membership.mentionCount = behind.filter(({ content }) =>
    isMentioned(textOf(content), member.id),
  ).length;
  membership.info = dto.change(membership.info, flags);
}

const minute = 60_000;

/**
 * A line begins either with "~5", meaning five minutes ago, or with a clock time that may have a
 * day in front, as in "-3 09:30". Then come the name, without spaces, and the text.
 */
function linesOf(script: string): Line[] {
  let day = 0;
  return script
    .trim()
    .split("\n")
    .map((line) => {
      const [, ago, , days, hours, minutes, name = "", text = ""] =
        /^(?:~(\d+)|((-\d+) )?(\d\d):(\d\d)) (\S+) (.*)$/.exec(line) ?? [];
      // A day holds for the lines after it too: after "-3 09:30", a plain "09:45" is also three
      // days ago. Until a day is given, it is today.
      if (days) day = Number(days);
      const at = ago
        ? Date.now() - Number(ago) * minute
        : timeOf(day, Number(hours), Number(minutes));
      return { at, name, text: text.replaceAll("\\n", "\n") };
    });
}

/** What was done and what comes next, from each in turn on every working day of the last weeks. */
function reports({ reportsBy }: Talk): Line[] {
  const lines: Line[] = [];
  const names = reportsBy?.split(" ") ?? [];
  // Runs from 25 days ago up to yesterday, and not at all when the talk has no reporters. Sundays
  // (0) and Saturdays (6) are skipped.
  for (let day = -25; names.length && day < 0; day++) {
    if ([0, 6].includes(new Date(timeOf(day, 9, 30)).getDay())) continue;
    names.forEach((name, index) => {
      const task = (offset: number) => tasks[(index * 5 - day + offset) % tasks.length];
      const text = `昨天完成了${task(0)}，今天做${task(1)}。`;
      // Reporters follow each other by a minute, at 9:30, 9:31 and so on, which keeps their order
      // when hold sorts.
      lines.push({ at: timeOf(day, 9, 30 + index), name, text });
    });
  }
  return lines;
}

/** So many days from today, by the clock of this machine: whoever looks at it is likely to sit there. */
function timeOf(day: number, hours: number, minutes: number): number {
  // setHours carries over days: day -1 at 9 o'clock is hour -15 of today, which is 9:00 yesterday.
  return new Date().setHours(day * 24 + hours, minutes, 0, 0);
}
