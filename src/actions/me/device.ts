/** The member's devices: this one and the others that are online. */

import { versionedChange } from "~/actions/versioned_change";
import { defaultApiClient, throwingApiClient } from "~/api";
import { type ListPage, listPageSize } from "~/base/list_page";
import { Refusal } from "~/base/refusal";
import { sameValue } from "~/base/value";
import type * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { currentState, emit, onStoreReset, registerReducer, updateState } from "~/store/store";

const REFRESH_MS = 300_000;

/** Asks which devices are online, from then on every five minutes. */
export class OnlineDeviceListRefreshAction extends action() {}

/** Reads this device's record back from the server. */
export class UserDeviceLoadAction extends action() {}

/** Changes what the server keeps about this device; nothing is sent when nothing changes. */
export class UserDeviceInfoUpdateAction extends action<{
  update: (info: dto.UserDeviceInfo) => dto.UserDeviceInfo;
}>() {}

/** All my devices, wherever I am signed in and was before. */
export class LoginDeviceListAction extends action<{ skip: bigint }, ListPage<dto.UserDevice>>() {}

/** Takes a device off the list. */
export class DeviceDeleteAction extends action<{ userDeviceId: string }>() {}

/** Ends the sign-in of another of my devices. The list follows when the server tells of it. */
export class DeviceLogoutAction extends action<{ userLoginId: string }>() {}

export function deviceReducersRegister() {
  let timer: ReturnType<typeof setInterval> | undefined;
  onStoreReset(() => clearInterval(timer));

  registerReducer(OnlineDeviceListRefreshAction, async () => {
    timer ??= setInterval(() => emit(new OnlineDeviceListRefreshAction()), REFRESH_MS);
    const answer = await defaultApiClient.userDeviceSearch({ isOnlineOnly: true });
    if (!answer) return;
    const onlineDeviceList = answer.deviceList;
    updateState((state) => state.with({ user: state.user.with({ onlineDeviceList }) }));
  });

  registerReducer(UserDeviceLoadAction, deviceLoad);

  registerReducer(UserDeviceInfoUpdateAction, ({ update }) =>
    versionedChange("my device", () => deviceInfoSend(update), deviceLoad),
  );

  registerReducer(LoginDeviceListAction, async ({ skip }) => {
    const answer = await throwingApiClient.userDeviceSearch({
      isOnlineOnly: false,
      skip,
      limit: listPageSize,
    });
    return { items: answer.deviceList, hasMore: answer.hasMore };
  });

  registerReducer(DeviceDeleteAction, async ({ userDeviceId }) => {
    await throwingApiClient.userDeviceDelete({ userDeviceId });
    emit(new OnlineDeviceListRefreshAction());
  });

  registerReducer(DeviceLogoutAction, async ({ userLoginId }) => {
    const { userId } = currentState().profile;
    await throwingApiClient.userLogout({ userAuthInfo: { userId, userLoginId } });
  });
}

async function deviceLoad(): Promise<void> {
  const userDeviceId = currentState().profile.userDevice?.userDeviceId;
  const answer = userDeviceId && (await defaultApiClient.userDeviceGet({ userDeviceId }));
  if (!answer) return;
  const { userDevice } = answer;
  updateState((state) => state.with({ profile: state.profile.with({ userDevice }) }));
}

async function deviceInfoSend(
  update: (info: dto.UserDeviceInfo) => dto.UserDeviceInfo,
): Promise<void> {
  const device = currentState().profile.userDevice;
  if (!device) throw new Refusal(); // it isn't loaded yet
  const userDeviceInfo = update(device.userDeviceInfo);
  if (sameValue(userDeviceInfo, device.userDeviceInfo)) return;
  await throwingApiClient.userDeviceUpdate({ userDeviceId: device.userDeviceId, userDeviceInfo });
  // The server doesn't tell of it, and the next change must stand on this one.
  await deviceLoad();
}
