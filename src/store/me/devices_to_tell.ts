import type { VamuxContext } from "~/store/records";

/** On how many devices I am signed in; 0 when it is only this one, `undefined` until it is known. */
export function devicesToTell({ user, profile }: VamuxContext): number | undefined {
  const { onlineDeviceList } = user;
  const thisId = profile.userDevice?.userDeviceId;
  if (!thisId || onlineDeviceList.length === 0) return undefined;
  const isElsewhere = onlineDeviceList.some(({ userDeviceId }) => userDeviceId !== thisId);
  return isElsewhere ? onlineDeviceList.length : 0;
}
