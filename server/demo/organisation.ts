import * as dto from "~/dto";
import { type Department, newDepartment } from "../world/department";
import { newMember } from "../world/member";
import { digestOfHash, passwordHashOf } from "../world/password";
import { ownOrgId, World, type WorldSettings } from "../world/world";
import { emojis } from "./emojis";
import { hold } from "./history";
import { departments, people } from "./people";
import { picture } from "./pictures";
import { emblem, portrait } from "./portraits";
import { talks } from "./talks";

/** A company of forty, with some weeks of history. */
export function demoWorld(settings: WorldSettings): World {
  const world = new World(settings);
  addOrganisation(world);
  addPeople(world);
  addEmojis(world);
  for (const talk of talks) hold(world, talk);
  return world;
}

const { TEXT, EMAIL, PHONE } = dto.UserCustomFieldType;
const profileFields = [
  { fieldKey: "position", fieldName: "职位", fieldType: TEXT },
  { fieldKey: "phone", fieldName: "手机", fieldType: PHONE },
  { fieldKey: "email", fieldName: "邮箱", fieldType: EMAIL },
];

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
    orgInfo: { orgInfoVersion: world.newVersion() },
  });
}

function addDepartments(world: World): Map<string, Department> {
  const byName = new Map<string, Department>();
  const add = (name: string, parent?: Department) => {
    const department = newDepartment(world.newId(), world.newVersion(), name, parent);
    world.departments.set(department.id, department);
    byName.set(name, department);
    return department;
  };
  for (const [name, parts] of Object.entries(departments)) {
    const center = add(name);
    for (const part of parts) add(part, center);
  }
  return byName;
}

function addPeople(world: World): void {
  const departmentsByName = addDepartments(world);
  const digestOf = (password: string) => digestOfHash(passwordHashOf(password, world.settings));
  const passwordDigest = digestOf("demo1234");
  people.forEach(({ name, login, department, position }, index) => {
    const phone = `+86${13800138000 + index}`;
    const email = `${login}@xinghe.example`;
    const member = newMember({
      id: world.newId(),
      base: dto.make(dto.UserBaseSchema, {
        userBaseVersion: world.newVersion(),
        orgId: ownOrgId,
        userName: name,
        userAvatar: picture(world, login, () => portrait(name, index)),
        departmentId: departmentsByName.get(department)?.id,
      }),
      info: dto.make(dto.UserInfoSchema, {
        userInfoVersion: world.newVersion(),
        userCustomFieldList: Object.entries({ position, phone, email }).map(
          ([fieldKey, fieldValue]) => ({ fieldKey, fieldValue }),
        ),
      }),
      department: departmentsByName.get(department),
      account: {
        phone,
        username: login,
        email,
        passwordDigest: index === 0 ? digestOf("Passw0rd!") : passwordDigest,
      },
    });
    world.members.set(member.id, member);
  });
}

function addEmojis(world: World): void {
  for (const { zh, en, layers } of emojis) {
    const emoji = dto.make(dto.EmojiSchema, {
      emojiId: world.newId(),
      emojiName: zh,
      emojiNameI18n: { zh, en },
      emojiImage: picture(world, en, () => layers),
    });
    world.emojis.set(emoji.emojiId, emoji);
  }
}
