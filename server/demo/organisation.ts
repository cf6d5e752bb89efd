/*
 * Builds the whole demo world in one pass. The order of the steps matters, because later ones look
 * up what earlier ones stored in the world: statuses find emojis by name, stickers go to the
 * members present by then, and talks find their speakers by userName. Ids and versions are drawn
 * from the world as things are made. Once all talks are held, each inbox is sorted by time, and
 * the drive is filled last.
 */
import * as dto from "~/dto";
import { type Department, newDepartment } from "../world/department";
import { newMember } from "../world/member";
import { digestOfHash, passwordHashOf } from "../world/password";
import { ownOrgId, World, type WorldSettings } from "../world/world";
import { agents } from "./agents";
import { fillDrive } from "./drive";
import { emojis } from "./emojis";
import { hold } from "./history";
import { ringTone } from "./media";
import { departments, newcomer, partners, people, withoutDrive } from "./people";
import { picture } from "./pictures";
import { emblem, portrait } from "./portraits";
import { statuses } from "./statuses";
import { catStickers } from "./stickers";
import { talks } from "./talks";

/** A company with some weeks of history. Forty of its people have something to say. */
export function demoWorld(settings: WorldSettings): World {
  const world = new World(settings);
  addOrganisation(world);
  addPeople(world);
  addPartners(world);
  addEmojis(world);
  addStatuses(world);
  addStickers(world);
  // Runs in the order of the list, since a talk may share or quote a group that an earlier one
  // created.
  for (const talk of talks) hold(world, talk);
  // They were told of one after the other, but went on side by side.
  for (const { inbox } of world.members.values()) {
    // The times are subtracted first and only the difference is converted, because sort expects a
    // plain number.
    inbox.sort((a, b) => Number(a.msgBase.msgCreatedAt - b.msgBase.msgCreatedAt));
  }
  fillDrive(world);
  return world;
}

const { TEXT, EMAIL, PHONE } = dto.UserCustomFieldType;
/**
 * The keys must match those that addPeople and addPartners hand to infoOf, since a value is tied
 * to its field by key alone. The order here is also the order on the user card, between department
 * and remark.
 */
const profileFields = [
  {
    fieldKey: "position",
    fieldName: "职位",
    fieldNameI18n: { en: "Position", "zh-Hant": "職位" },
    fieldType: TEXT,
  },
  {
    fieldKey: "phone",
    fieldName: "手机",
    fieldNameI18n: { en: "Phone", "zh-Hant": "手機" },
    fieldType: PHONE,
  },
  {
    fieldKey: "email",
    fieldName: "邮箱",
    fieldNameI18n: { en: "Email", "zh-Hant": "電子郵件" },
    fieldType: EMAIL,
  },
];

/**
 * Sets the organisation that the own members point to through ownOrgId; partners get organisations
 * of their own in addPartners.
 */
function addOrganisation(world: World): void {
  world.org = dto.make(dto.OrgSchema, {
    orgId: ownOrgId,
    orgBase: {
      orgBaseVersion: world.newVersion(),
      orgCode: "xinghe",
      orgName: "星河科技",
      orgNameI18n: { zh: "星河科技", "zh-Hant": "星河科技", en: "Xinghe Technology" },
      orgLogo: picture(world, "logo", () => emblem(0)),
      userCustomFieldMetaList: profileFields,
      userCardMeta: {
        fieldKeyOrderList: [
          "F-DEPARTMENT",
          ...profileFields.map(({ fieldKey }) => fieldKey),
          "F-FRIEND-REMARK",
        ],
        showFullDepartment: true,
      },
    },
    orgInfo: { orgInfoVersion: world.newVersion(), soundCalling: ringTone(world) },
  });
}

/**
 * Walks the tree from the top and returns the departments by name for addPeople. Names must be
 * unique in the whole tree, not just under one parent, or the later department would replace the
 * earlier in the map.
 */
function addDepartments(world: World): Map<string, Department> {
  const byName = new Map<string, Department>();
  // A department is made before its parts because they are handed it as their parent: 产品研发中心, then
  // 技术部, then 前端组.
  const add = (parts: typeof departments, parent?: Department) => {
    for (const [name, itsParts] of Object.entries(parts)) {
      const department = newDepartment(world.newId(), world.newVersion(), name, parent);
      world.departments.set(department.id, department);
      byName.set(name, department);
      add(itsParts, department);
    }
  };
  add(departments);
  return byName;
}

function addPeople(world: World): void {
  const departmentsByName = addDepartments(world);
  const digestOf = (password: string) => digestOfHash(passwordHashOf(password, world.settings));
  // Two people have passwords of their own; whoever isn't in this map gets the usual one.
  const passwordDigests = new Map([
    ["沈明远", digestOf("Passw0rd!")],
    [newcomer.name, digestOf(newcomer.initialPassword)],
  ]);
  // Worked out once and shared, so the hashing isn't repeated for each person.
  const usualDigest = digestOf("demo1234");
  // People and agents are counted in one sequence, so their phone numbers don't collide. Putting
  // the agents first would shift everybody's number.
  [...people, ...agents].forEach(({ name, login, department, position }, index) => {
    // The index is added to the first number. The newcomer is at index 41, which gives the ending
    // 041 that is written down separately with the newcomer's name; inserting a person earlier in
    // the list breaks that match.
    const phone = `+86${13800138000 + index}`;
    const email = `${login}@xinghe.example`;
    // The department goes in twice, as an id in the base that clients see and as the object
    // itself. The two flags are left unset rather than false for everybody they don't concern.
    const member = newMember({
      id: world.newId(),
      base: dto.make(dto.UserBaseSchema, {
        userBaseVersion: world.newVersion(),
        orgId: ownOrgId,
        userName: name,
        userAvatar: picture(world, login, () => portrait(name, index)),
        departmentId: departmentsByName.get(department)?.id,
        isInactive: name === newcomer.name || undefined,
      }),
      info: infoOf(world, { position, phone, email }),
      department: departmentsByName.get(department),
      disallowDrive: name === withoutDrive || undefined,
      account: {
        phone,
        username: login,
        email,
        passwordDigest: passwordDigests.get(name) ?? usualDigest,
      },
    });
    world.members.set(member.id, member);
  });
}

/** They have no account here. */
function addPartners(world: World): void {
  // Each partner gets an organisation, numbered "1", "2" and so on by position, even if two of
  // them came from the same one.
  partners.forEach(({ name, orgName, position }, index) => {
    const orgId = String(index + 1);
    const orgBase = { orgBaseVersion: world.newVersion(), orgName };
    world.otherOrgs.set(orgId, dto.make(dto.OrgSchema, { orgId, orgBase }));
    const member = newMember({
      id: world.newId(),
      base: dto.make(dto.UserBaseSchema, {
        userBaseVersion: world.newVersion(),
        orgId,
        userName: name,
        userAvatar: picture(world, name, () => portrait(name, people.length + index)),
      }),
      info: infoOf(world, { position }),
      account: { phone: "", username: "", email: "", passwordDigest: Buffer.alloc(32) },
    });
    // Partners are stored among the same members as the staff, so talks can name them. Code that
    // means staff only has to compare orgId, as hold does for "*".
    world.members.set(member.id, member);
  });
}

/**
 * Each entry becomes one profile field, in the order given. Partners pass only a position, so
 * their profiles have no phone or e-mail field.
 */
function infoOf(world: World, fields: Readonly<Record<string, string>>): dto.UserInfo {
  return dto.make(dto.UserInfoSchema, {
    userInfoVersion: world.newVersion(),
    userCustomFieldList: Object.entries(fields).map(([fieldKey, fieldValue]) => ({
      fieldKey,
      fieldValue,
    })),
  });
}

function addEmojis(world: World): void {
  for (const { zh, en, layers } of emojis) {
    // The Chinese name is the one that addStatuses looks up; the English one names the picture.
    const emoji = dto.make(dto.EmojiSchema, {
      emojiId: world.newId(),
      emojiName: zh,
      emojiNameI18n: { zh, en },
      emojiImage: picture(world, en, () => layers),
    });
    world.emojis.set(emoji.emojiId, emoji);
  }
}

function addStatuses(world: World): void {
  // Keyed by the Chinese emoji name, so a status has to spell it exactly as the emoji list does.
  // Otherwise its emoji id stays undefined.
  const emojiIds = new Map(
    [...world.emojis.values()].map((each) => [each.emojiName, each.emojiId]),
  );
  world.defaultStatuses = statuses.map(({ emoji, zh, en, ...item }) =>
    dto.make(dto.UserSetting_UserStatusItemSchema, {
      ...item,
      statusEmojiId: emojiIds.get(emoji),
      statusText: zh,
      statusTextI18n: { zh, en },
    }),
  );
}

/** Everybody has the cat, and some of it among the favourites. */
function addStickers(world: World): void {
  // The ids keep the order of catStickers, which decides the order in the collection, its cover
  // and the favourites.
  const ids = catStickers.map(({ name, layers }) => {
    const stickerImage = picture(world, name, () => layers);
    const stickerId = world.newId();
    const sticker = { stickerId, stickerName: name, stickerImage };
    world.stickers.set(stickerId, dto.make(dto.StickerSchema, sticker));
    return stickerId;
  });
  // Every member gets the same two groups: the first three stickers as favourites, and the full
  // set with its first sticker as the cover.
  const stickerGroupList = [
    { stickerGroupId: "favorite", stickerIdList: ids.slice(0, 3) },
    {
      stickerGroupId: world.newId(),
      stickerGroupName: "小橘",
      stickerGroupAvatar: world.stickers.get(ids[0] ?? "")?.stickerImage,
      stickerIdList: ids,
    },
  ];
  // Reaches partners as well as staff, but only those already added. Each collection has a version
  // of its own although the content is the same.
  for (const member of world.members.values()) {
    const userStickerInfoVersion = world.newVersion();
    const collection = { userStickerInfoVersion, stickerGroupList };
    member.stickers = dto.make(dto.UserStickerInfoSchema, collection);
  }
}
