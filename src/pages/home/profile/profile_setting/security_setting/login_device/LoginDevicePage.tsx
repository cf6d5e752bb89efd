/*
 * Lists the member's devices in pages, under headings for those signed in and those signed out.
 * Opening the page emits a refresh of the online devices, and the refresh id in the store is
 * handed to the loader as its cue to load again. Deleting a device reloads the list too.
 */
import { useEffect } from "react";
import { LoginDeviceListAction, OnlineDeviceListRefreshAction } from "~/actions/me/device";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { LoginDeviceItem } from "~/pages/home/message/login_device/LoginDeviceItem";
import { emit } from "~/store/store";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./LoginDevicePage.module.css";

/**
 * A logout time of zero means still signed in. The field is a bigint, so the comparison needs 0n;
 * with === a plain 0 would never match.
 */
const isSignedIn = (device: dto.UserDevice) =>
  device.userLastLogin.userLoginInfo.userLogoutAt === 0n;

/** All my devices: where I am signed in, and where I was. */
export function LoginDevicePage() {
  const { t } = useTranslation("pages.home.profile.profile_setting.security_setting.login_device");
  const page = useStoreSelector(({ profile, user }) => ({
    myDeviceId: profile.userDevice?.userDeviceId,
    refreshId: user.onlineDeviceRefreshId,
  }));
  const list = usePagedLoader(
    {
      // Each further page is asked for by how many devices to skip.
      load: (skip) => new LoginDeviceListAction({ skip }),
      keyOf: ({ userDeviceId }) => userDeviceId,
      refreshOn: page?.refreshId,
    },
    [],
  );
  useEffect(() => emit(new OnlineDeviceListRefreshAction()), []);

  return (
    <PageNavBar title={t("my_login_device", "我的登录设备")} safeArea>
      <PagedList list={list} rowHeight={130} emptyText={t("device_list.empty", "暂无登录设备")}>
        {(device, index) => {
          // A heading appears where the kind differs from the row before, and above the first row,
          // which has none before it. Signed in, signed in, signed out gives headings above the
          // first and third rows. The rows aren't sorted here, so each heading appears once only
          // if the list comes grouped by kind.
          const before = list.items?.[index - 1];
          const isFirstOfKind = !before || isSignedIn(before) !== isSignedIn(device);
          return (
            <>
              {isFirstOfKind && (
                <h2 className={styles.kind}>
                  {isSignedIn(device)
                    ? t("device_login", "已登录的设备")
                    : t("device_logout", "已退出登录的设备")}
                </h2>
              )}
              <LoginDeviceItem
                device={device}
                isThisDevice={device.userDeviceId === page?.myDeviceId}
                onDeleted={list.reload}
              />
            </>
          );
        }}
      </PagedList>
    </PageNavBar>
  );
}
