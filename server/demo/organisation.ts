import { createHash } from "node:crypto";
import * as dto from "../../src/dto";
import { digestOfHash } from "../operations/session";
import { createGroup } from "../world/groups";
import { type Member, newMember } from "../world/member";
import { World, type WorldSettings } from "../world/world";

export function demoWorld(settings: WorldSettings): World {
  const world = new World(settings);
  const owner = addMember(world, "张三", "+8613800138001");
  const members = [
    addMember(world, "李四", "+8613800138002"),
    addMember(world, "王五", "+8613800138003"),
  ];
  createGroup(world, { owner, members, groupName: "产品研发部" });
  return world;
}

function addMember(world: World, userName: string, phone: string): Member {
  const passwordHash = createHash("sha256").update("demo1234").digest("hex");
  const member = newMember({
    id: world.newId(),
    base: dto.make(dto.UserBaseSchema, { userBaseVersion: world.newVersion(), userName }),
    account: { phone, username: "", email: "", passwordDigest: digestOfHash(passwordHash) },
  });
  world.members.set(member.id, member);
  return member;
}
