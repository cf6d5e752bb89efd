/*
 * Builds the demo's cloud drives from the text shelves. Each line becomes a folder or file under
 * the folder open above it, its contents are made up from its name, and the names behind an arrow
 * are looked up as the people, groups or departments it is shared with. While a line is worked on,
 * the world's clock is turned back to that line's age. Deleting and quick access come last,
 * because they look up finished nodes by name.
 */
import * as dto from "~/dto";
import { addNode, type DriveContent, type DriveNode, deleteNode, nameOf } from "../world/drive";
import type { Member } from "../world/member";
import { ownOrgId, type World } from "../world/world";
import { pdf, table } from "./documents";
import { type Shelf, shelves } from "./drive_files";
import { photo, video } from "./media";
import { type Person, people } from "./people";
import { tasks } from "./talks";

const { USER, DEPARTMENT, CHAT, ORG } = dto.DriveAccessSubjectType;
const levels: Readonly<Record<string, dto.DriveAccess>> = {
  可阅读: dto.DriveAccess.DRIVE_ACCESS_READ,
  可编辑: dto.DriveAccess.DRIVE_ACCESS_WRITE,
  可管理: dto.DriveAccess.DRIVE_ACCESS_MANAGE,
};

/** Groups and people must be there already: things are shared with them. */
export function fillDrive(world: World): void {
  // All shelves are filled before the second loop, since quick access may name another owner's
  // folder, as 张三 does with 设计盘.
  for (const shelf of shelves) fill(world, memberCalled(world, shelf.owner), shelf);
  for (const { owner, deleted = [], quickAccess = [] } of shelves) {
    const { drive } = memberCalled(world, owner);
    for (const name of deleted) deleteNode(world, nodeCalled(world, name), drive.trash);
    drive.quickAccess = dto.make(dto.DriveNodeQuickAccessSchema, {
      driveNodeQuickAccessVersion: world.newVersion(),
      driveNodeIdList: quickAccess.map((name) => nodeCalled(world, name).id),
    });
  }
}

function fill(world: World, { drive }: Member, { lines }: Shelf): void {
  /** The folders that are open at this line. */
  const open: DriveNode[] = [];
  // One space ends the number and two more make each level: `-26     重构方案.pdf` has an indent of
  // four, so two folders stay open and the inner one takes the file. An odd indent throws, as an
  // array's length can't be a fraction.
  for (const [index, line] of lines.trim().split("\n").entries()) {
    const [, days, indent = "", name = "", access] =
      /^-(\d+) ( *)(.+?)(?: → (.+))?$/.exec(line) ?? [];
    // Counts from the real time, because world.now still gives the previous line's moment. Each
    // line is 17 minutes older than its place alone would make it, so lines of the same day
    // differ.
    const at = Date.now() - Number(days) * 24 * 60 * 60_000 - index * 17 * 60_000;
    world.now = () => at;
    open.length = indent.length / 2;
    const node = addNode(world, open.at(-1) ?? drive.space, contentOf(world, name));
    node.grants = access?.split("，").map((entry) => grantOf(world, entry)) ?? [];
    open.push(node);
  }
  // Without this the world would stay at the last line's time.
  world.now = Date.now;
}

function grantOf(world: World, entry: string): dto.DriveNodeAccess {
  // The first part is greedy, so only the last space divides: `官网改版 × 远山设计 可编辑` keeps the spaces
  // in the group's name.
  const [, name = "", level = ""] = /^(.+) (.+)$/.exec(entry) ?? [];
  return dto.make(dto.DriveNodeAccessSchema, {
    ...subjectCalled(world, name),
    access: levels[level],
  });
}

/**
 * Departments win over groups and groups over people; a name that none of them has throws at the
 * end.
 */
function subjectCalled(world: World, name: string) {
  if (name === "全体成员") return { type: ORG, id: ownOrgId };
  const department = [...world.departments.values()].find(
    ({ base }) => base.departmentName === name,
  );
  if (department) return { type: DEPARTMENT, id: department.id };
  const group = [...world.chats.values()].find(({ base }) => base.groupBase.groupName === name);
  return group ? { type: CHAT, id: group.id } : { type: USER, id: memberCalled(world, name).id };
}

function memberCalled(world: World, name: string): Member {
  return [...world.members.values()].find(({ base }) => base.userName === name) as Member;
}

/**
 * Looks through all drives and takes the first match, so names in `deleted` and `quickAccess`
 * should occur once; 首页.jpeg, for one, occurs twice. Folders are named without their slash.
 */
function nodeCalled(world: World, name: string): DriveNode {
  return [...world.driveNodes.values()].find((node) => nameOf(node) === name) as DriveNode;
}

function contentOf(world: World, name: string): DriveContent {
  if (name.endsWith("/")) {
    return { directory: dto.make(dto.DriveDirectorySchema, { directoryName: name.slice(0, -1) }) };
  }
  const [filename = "", source = ""] = name.split(" = ");
  const content = storedFile(world, filename, source);
  const file = dto.change(content.file, { filename });
  return { file: dto.make(dto.DriveFileSchema, { ...content, file }) };
}

/**
 * The length of the filename picks the contents, so they are the same on each run: 体检报告.pdf has 8
 * characters and gets tasks 1, 4, 7 and so on. An unlisted extension means a picture.
 */
function storedFile(world: World, filename: string, source: string) {
  const add = (mime: string, bytes: Buffer) => ({ file: world.files.add(filename, mime, bytes) });
  const [title = "", extension] = filename.split(/\.(?=\w+$)/);
  // Each document is about other things.
  const topics = tasks.filter((_, index) => (index + filename.length) % 3 === 0);
  switch (extension) {
    case "pdf":
      return add(
        "application/pdf",
        pdf(title, topics, filename.length % 2 ? "evening" : "morning"),
      );
    case "csv": {
      const rows = topics.map((topic, index) => {
        const { name } = people[(filename.length + 7 * index) % people.length] as Person;
        return [topic, name, index % 2 ? "进行中" : "已完成"];
      });
      return add("text/csv", table([["事项", "负责人", "状态"], ...rows]));
    }
    case "txt":
      return add("text/plain", Buffer.from(`${title}\n\n${topics.join("\n")}\n`));
    case "mp4":
      return { file: video(world, source, 6).video };
    default: {
      const filePreview = pictureCalled(world, source);
      return { file: filePreview.image, filePreview };
    }
  }
}

function pictureCalled(world: World, name: string): dto.FileImage {
  if (name === "标志") return world.org.orgBase.orgLogo;
  const sticker = [...world.stickers.values()].find(({ stickerName }) => stickerName === name);
  return sticker?.stickerImage ?? photo(world, name);
}
