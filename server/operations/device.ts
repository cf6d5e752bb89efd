/*
 * Lists, shows, changes and removes the caller's own devices. A device outlives its logins: it
 * keeps the last one for display, and counts as online only while that login is still among the
 * member's current ones.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { pickFields } from "../pick_fields";
import { Refusal } from "../refusal";
import type { Device } from "../world/login";
import type { Member } from "../world/member";
import { sliceOf } from "../world/paging";
import { endLogin } from "./session";

export const deviceOperations = {
  /** Those that are signed in come first. */
  userDeviceSearch({ me }, { isOnlineOnly, skip, limit }) {
    const devices = [...me.devices.values()];
    // Having a lastLogin isn't enough, since it stays on the device after the login has ended.
    const isOnline = ({ lastLogin }: Device) => lastLogin && me.logins.has(lastLogin);
    const online = devices.filter(isOnline);
    const others = isOnlineOnly ? [] : devices.filter((device) => !isOnline(device));
    const { items, paging } = sliceOf([...online, ...others], { skip, limit });
    return { deviceList: items.map(deviceRecord), ...paging };
  },

  userDeviceGet: ({ me }, { userDeviceId }) => ({
    userDevice: deviceRecord(deviceOf(me, userDeviceId)),
  }),

  userDeviceUpdate({ world, me }, { userDeviceId, userDeviceInfo }) {
    const device = deviceOf(me, userDeviceId);
    const userDeviceInfoVersion = world.newVersion();
    // Only the notification setting is taken from the request; the other fields keep their values.
    device.info = dto.change(device.info, {
      ...pickFields(userDeviceInfo, "notificationSetting"),
      userDeviceInfoVersion,
    });
    return { userDeviceInfoVersion };
  },

  userDeviceDelete({ world, me }, { userDeviceId }) {
    const device = deviceOf(me, userDeviceId);
    // The logins are found by their device, so they are ended before it is removed; otherwise they
    // would go on without a device in the list.
    for (const login of me.logins) if (login.device === device) endLogin(world, login);
    me.devices.delete(userDeviceId);
    return {};
  },
} satisfies Operations;

export function deviceRecord({ id, info, lastLogin }: Device) {
  return {
    userDeviceId: id,
    userDeviceInfo: info,
    userLastLogin: lastLogin && { userLoginId: lastLogin.id, userLoginInfo: lastLogin.info },
  };
}

/**
 * Looks only among the member's own devices, so the id of somebody else's is refused like an
 * unknown one.
 */
function deviceOf(me: Member, id: string): Device {
  const device = me.devices.get(id);
  if (!device) throw new Refusal("设备不存在");
  return device;
}
