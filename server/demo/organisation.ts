import { createHash } from "node:crypto";
import * as dto from "../../src/dto";
import { digestOfPasswordHash } from "../operations/session";
import type { Chat } from "../world/chat";
import type { Member } from "../world/member";
import { World } from "../world/world";

export function demoWorld(): World {
  const world = new World();
  const members = [
    newMember(world, "张三", "+8613800138001"),
    newMember(world, "李四", "+8613800138002"),
    newMember(world, "王五", "+8613800138003"),
  ];
  newChat(world, members);
  return world;
}

function newMember(world: World, userName: string, phone: string): Member {
  const passwordHash = createHash("sha256").update("demo1234").digest("hex");
  const member: Member = {
    id: world.newId(),
    base: dto.make(dto.UserBaseSchema, { userBaseVersion: world.newVersion(), userName }),
    account: { phone, username: "", email: "", passwordDigest: digestOfPasswordHash(passwordHash) },
    chats: new Map(),
    inbox: [],
  };
  world.members.set(member.id, member);
  return member;
}

function newChat(world: World, members: Member[]): Chat {
  const chat: Chat = {
    id: world.newId(),
    base: dto.make(dto.ChatBaseSchema, {
      chatBaseVersion: world.newVersion(),
      chatType: dto.ChatType.GROUP,
    }),
    info: dto.make(dto.ChatInfoSchema, { chatInfoVersion: world.newVersion() }),
    members: new Map(),
    msgs: [],
  };
  for (const member of members) {
    const membership = { chat, member, unread: dto.emptyOf(dto.ChatUnreadSchema) };
    chat.members.set(member.id, membership);
    member.chats.set(chat.id, membership);
  }
  world.chats.set(chat.id, chat);
  return chat;
}
