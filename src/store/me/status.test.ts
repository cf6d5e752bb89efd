/*
 * Follows one member's records through setting, renaming, deleting and ending a status. Each step
 * checks both the public part in userBase and the private lists in userSetting.
 */
import { expect, test } from "vitest";
import * as dto from "~/dto";
import { statusDelete, statusSave, statusSet } from "./status";

const { DURATION_TWO_HOURS } = dto.UserStatusDuration;
const item = (statusId: string, statusText = statusId) =>
  dto.make(dto.UserSetting_UserStatusItemSchema, { statusId, statusText });
const choice = (statusId: string, statusText?: string, isDefault = false) => ({
  item: item(statusId, statusText),
  isDefault,
  suitsMeetings: false,
});
const mine = {
  userBase: dto.make(dto.UserBaseSchema, { userName: "Ann" }),
  userSetting: dto.make(dto.UserSettingSchema, {
    clientSettings: "{}",
    userStatusItemList: [item("tea"), item("run")],
  }),
};
const end = { duration: DURATION_TWO_HOURS, endAt: 7_200_000n };

test("a status that shows changes for the others too, and ends when it would have", () => {
  const set = statusSet(mine, choice("tea"), end);
  expect(set.userBase).toMatchObject({ userName: "Ann", userStatus: { statusText: "tea" } });
  // The duration is remembered on the listed item because it isn't DURATION_CUSTOM; "tea" keeps
  // its place at index 0.
  expect(set.userSetting.userStatusItemList[0]?.duration).toBe(DURATION_TWO_HOURS);
  expect(set.userSetting.clientSettings).toBe("{}");

  // The end isn't passed in: statusSave copies statusEndAt from the public status, since "tea" is
  // the current one.
  const renamed = statusSave(set, choice("tea", "coffee")).userBase.userStatus;
  expect(renamed).toMatchObject({ statusText: "coffee", statusEndAt: end.endAt });
  // Nobody hears of the others.
  expect(statusSave(set, choice("run", "walk")).userBase).toBe(set.userBase);
  // Deleting only filters the member's list, so even the status that shows stays public until it
  // is set anew or ends.
  expect(statusDelete(set, "tea").userBase).toBe(set.userBase);

  const over = statusSet(set, choice("tea"), undefined);
  expect(over.userBase.userStatus.statusEndAt).toBe(0n);
  expect(over.userSetting.userCurrentStatus.statusId).toBe("");
});
