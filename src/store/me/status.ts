/**
 * What a member says they are doing, for a time. Everybody has the organisation's statuses, with settings of
 * their own for them, and any number that they made themselves.
 */
import * as dto from "~/dto";
import type { OwnRecords, VamuxContext } from "~/store/records";

type StatusItem = dto.UserSetting_UserStatusItem;

export interface StatusChoice {
  readonly item: StatusItem;
  /** It is one of the organisation's. */
  readonly isDefault: boolean;
  /** It can come by itself during meetings. */
  readonly suitsMeetings: boolean;
}

export interface StatusEnd {
  readonly duration: dto.UserStatusDuration;
  readonly endAt: bigint;
}

const { DURATION_CUSTOM, DURATION_ONE_HOUR } = dto.UserStatusDuration;

/** The organisation's first, then the member's own. */
export function statusChoices({ user, profile }: VamuxContext): StatusChoice[] {
  const { userStatusItemList, userStatusDefaultItemList } =
    profile.userSetting ?? dto.emptyOf(dto.UserSettingSchema);
  const defaults = user.statusDefaultList.map((item) => {
    const { statusId, statusText, statusTextI18n } = item;
    const unchanged = dto.change(item, {
      duration: DURATION_ONE_HOUR,
      isMeetingStatusAutoOpen: undefined,
    });
    const own = userStatusDefaultItemList.find((each) => each.statusId === statusId) ?? unchanged;
    return {
      item: dto.change(own, { statusText, statusTextI18n }),
      isDefault: true,
      suitsMeetings: item.isMeetingStatusAutoOpen,
    };
  });
  const own = userStatusItemList.map((item) => ({ item, isDefault: false, suitsMeetings: false }));
  return [...defaults, ...own];
}

/** Shows a status to everybody until its end; without one the status is over. */
export function statusSet(
  { userBase, userSetting }: OwnRecords,
  choice: StatusChoice,
  end: StatusEnd | undefined,
): OwnRecords {
  const { statusId } = choice.item;
  const userStatus = dto.change(publicStatus(choice.item), { statusEndAt: end?.endAt ?? 0n });
  const userCurrentStatus = dto.make(dto.UserSetting_UserCurrentStatusSchema, {
    ...(end && {
      statusId,
      duration: end.duration,
      currentRtcRoomIdList: [...userSetting.userCurrentStatus.currentRtcRoomIdList],
    }),
  });
  // The next time it is offered with the same duration.
  const isKept = end && end.duration !== DURATION_CUSTOM;
  const listed = isKept
    ? withItem(userSetting, choice, (known) => dto.change(known, { duration: end.duration }))
    : userSetting;
  return {
    userBase: dto.change(userBase, { userStatus }),
    userSetting: dto.change(listed, { userCurrentStatus }),
  };
}

/** Changes a status or adds it. If it is the one that shows, the others see it change, with the same end. */
export function statusSave(mine: OwnRecords, choice: StatusChoice): OwnRecords {
  const { userBase, userSetting } = mine;
  const { item } = choice;
  const isCurrent = userSetting.userCurrentStatus.statusId === item.statusId;
  const { statusEndAt } = userBase.userStatus;
  return {
    userBase: isCurrent
      ? dto.change(userBase, { userStatus: dto.change(publicStatus(item), { statusEndAt }) })
      : userBase,
    userSetting: withItem(userSetting, choice, () => item),
  };
}

export function statusDelete({ userBase, userSetting }: OwnRecords, statusId: string): OwnRecords {
  const userStatusItemList = userSetting.userStatusItemList.filter(
    (item) => item.statusId !== statusId,
  );
  return { userBase, userSetting: dto.change(userSetting, { userStatusItemList }) };
}

/** One that none of the member's statuses has. */
export function newStatusId(state: VamuxContext): string {
  const taken = new Set(statusChoices(state).map(({ item }) => item.statusId));
  let id: string;
  do id = String(Math.floor(Math.random() * 10_000_000));
  while (taken.has(id));
  return id;
}

/** Puts the item into the list to which it belongs, or changes the one that is there. */
function withItem(
  userSetting: dto.UserSetting,
  { item, isDefault }: StatusChoice,
  change: (known: StatusItem) => StatusItem,
): dto.UserSetting {
  const name = isDefault ? "userStatusDefaultItemList" : "userStatusItemList";
  const items = userSetting[name];
  const isThere = items.some(({ statusId }) => statusId === item.statusId);
  const changed = isThere
    ? items.map((known) => (known.statusId === item.statusId ? change(known) : known))
    : [...items, item];
  return dto.change(userSetting, { [name]: changed });
}

function publicStatus(item: StatusItem): dto.UserStatus {
  const { isMuteNotification, statusEmojiId, statusText, statusTextI18n } = item;
  return dto.make(dto.UserStatusSchema, {
    isMuteNotification,
    statusEmojiId,
    statusText,
    statusTextI18n,
  });
}
