import { expect, test } from "vitest";
import * as dto from "~/dto";
import { UiChat } from "~/store/records";
import {
  canEditGroupAnnouncement,
  canPinInGroup,
  canSendGroupMsg,
  canTakeScreenshots,
  isGroupOwnerOrAdmin,
} from "./chat_predicates";

const { GROUP_ALLOW_ADMIN } = dto.GroupAllowType;
const closed = {
  groupAllowAnnouncement: GROUP_ALLOW_ADMIN,
  groupAllowSendMsg: GROUP_ALLOW_ADMIN,
  groupAllowPin: GROUP_ALLOW_ADMIN,
  groupAllowScreenshot: GROUP_ALLOW_ADMIN,
};

/** A department's group with its settings and my role in it; `undefined`: not known yet. */
const group = (settings: object | undefined, groupRole: dto.GroupRole | undefined) =>
  new UiChat({
    chatBase: dto.make(dto.ChatBaseSchema, { chatType: dto.ChatType.DEPARTMENT }),
    chatInfo: settings && dto.make(dto.ChatInfoSchema, { groupInfo: settings }),
    chatUserBase:
      groupRole === undefined
        ? undefined
        : dto.make(dto.ChatUserBaseSchema, { groupUserBase: { groupRole } }),
  });

test.each([
  [
    "an owner where only admins may",
    group(closed, dto.GroupRole.OWNER),
    "manage edit pin send screenshots",
  ],
  [
    "an admin where only admins may",
    group(closed, dto.GroupRole.ADMIN),
    "manage edit pin send screenshots",
  ],
  ["a member where only admins may", group(closed, dto.GroupRole.MEMBER), ""],
  ["a member where all may", group({}, dto.GroupRole.MEMBER), "edit pin send screenshots"],
  ["a member before the settings are known", group(undefined, dto.GroupRole.MEMBER), "pin send"],
  ["someone of unknown role", group(closed, undefined), ""],
])("what %s can do", (_, chat, rights) => {
  const found = {
    manage: isGroupOwnerOrAdmin(chat),
    edit: canEditGroupAnnouncement(chat),
    pin: canPinInGroup(chat),
    send: canSendGroupMsg(chat),
    screenshots: canTakeScreenshots(chat),
  };
  const names = Object.entries(found).flatMap(([name, allowed]) => (allowed ? name : []));
  expect(names.join(" ")).toBe(rights);
});
