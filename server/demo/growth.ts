import * as dto from "~/dto";
import type { Chat } from "../world/chat";
import { newDepartment } from "../world/department";
import { addNode } from "../world/drive";
import { createGroup, inviteesOf, privateChat } from "../world/groups";
import { type Member, newMember } from "../world/member";
import { postMsg } from "../world/posting";
import { ownOrgId, type World } from "../world/world";
import { tasks } from "./talks";

/** How large a world is to be for one of its members. */
export interface WorldSize {
  /** Colleagues, who also form one group of all. */
  readonly members: number;
  /** All of them the member's, each with at least one message. */
  readonly chats: number;
  /** Half of them lie in the group "大群"; the rest is spread over the other chats. */
  readonly msgs: number;
  /** What lies in the folder "大文件夹" of the member's drive: files, and a folder for every nine of them. */
  readonly driveNodes?: number;
}

/** Adds to the world until it is as large as wanted. The same size always gives the same world. */
export function grow(world: World, me: Member, size: WorldSize): void {
  const colleagues = addColleagues(world, size.members - world.members.size);
  const day = 24 * 60 * 60 * 1000;
  const start = Date.now() - 60 * day;
  const step = (55 * day) / Math.max(1, size.msgs);
  let said = 0;
  const say = (chat: Chat, sender: Member) => {
    world.now = () => start + said * step;
    const text = `${tasks[said % tasks.length]}，第 ${++said} 条`;
    postMsg(world, chat, sender, { body: { case: "text", value: { content: text } } });
  };
  world.now = () => start;

  const userIds = colleagues.map(({ id }) => id);
  const group = (groupName: string, ids: readonly string[]) =>
    createGroup(world, { owner: me, groupName, invitees: inviteesOf(world, me, { userIds: ids }) });
  say(group("全体成员", userIds), me);
  const longest = group("大群", userIds.slice(0, 3));
  const others: Chat[] = [];
  for (let i = 0; me.chats.size < size.chats; i++) {
    const peer = colleagues[i % colleagues.length] as Member;
    const isPrivate = i < colleagues.length && i % 4 > 0;
    const ids = userIds.slice(i % 1000, (i % 1000) + 5);
    others.push(isPrivate ? privateChat(world, me, peer).chat : group(`项目群 ${i + 1}`, ids));
  }
  for (let i = 0; said < size.msgs; i++) {
    const chat = i % 2 ? longest : (others[(i / 2) % others.length] ?? longest);
    const senders = [...chat.members.values()];
    say(chat, senders[said % senders.length]?.member ?? me);
  }
  world.now = Date.now;
  for (const membership of me.chats.values()) {
    membership.readSeqId = membership.chat.msgs.length;
    membership.unreadCount = 0;
  }
  if (size.driveNodes) fillFolder(world, me, size.driveNodes);
}

function fillFolder(world: World, me: Member, count: number): void {
  const folderCalled = (directoryName: string) => ({
    directory: dto.make(dto.DriveDirectorySchema, { directoryName }),
  });
  const file = world.files.add("记录.txt", "text/plain", Buffer.from("没有异常\n"));
  const folder = addNode(world, me.drive.space, folderCalled("大文件夹"));
  for (let i = 0; i < count; i++) {
    const name = `${tasks[i % tasks.length]} ${i + 1}`;
    const named = dto.change(file, { filename: `${name}.txt` });
    const content = { file: dto.make(dto.DriveFileSchema, { file: named }) };
    addNode(world, folder, i % 10 ? content : folderCalled(name));
  }
}

function addColleagues(world: World, count: number): Member[] {
  const surnames = "王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗";
  const givenNames = ["伟", "芳", "娜", "敏", "静", "强", "磊", "洋", "艳", "勇", "晓明", "佳慧"];
  const departments = Array.from({ length: Math.ceil(count / 100) }, (_, i) => {
    const name = `第 ${i + 1} 分部`;
    const department = newDepartment(world.newId(), world.newVersion(), name);
    world.departments.set(department.id, department);
    return department;
  });
  const nobodysPassword = Buffer.alloc(32);
  return Array.from({ length: Math.max(0, count) }, (_, i) => {
    const department = departments[i % departments.length];
    const userName = `${surnames[i % surnames.length]}${givenNames[i % givenNames.length]}${i + 1}`;
    const member = newMember({
      id: world.newId(),
      base: dto.make(dto.UserBaseSchema, {
        userBaseVersion: world.newVersion(),
        orgId: ownOrgId,
        userName,
        departmentId: department?.id,
      }),
      department,
      account: { phone: "", username: `user${i + 1}`, email: "", passwordDigest: nobodysPassword },
    });
    world.members.set(member.id, member);
    return member;
  });
}
