/*
 * Lists the signed-in devices from the store, with a bar above them that opens the chat with
 * oneself for passing files. An empty list gives a hint instead, without that bar. The devices
 * come straight from the store and no copy is kept here, so signing out or deleting in an item
 * shows once the store's list changes.
 */
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { iconFolder } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { LoginDeviceItem } from "./LoginDeviceItem";
import { NoticeBar } from "./NoticeBar";

/** The devices on which I am signed in. */
export function ManageLoginDevicePage() {
  const { t } = useTranslation("pages.login_device_page");
  // myDeviceId is undefined while the profile has no device. Then no item counts as this device,
  // and each one shows its button.
  const page = useStoreSelector(({ user, profile }) => ({
    devices: user.onlineDeviceList,
    userId: profile.userId,
    myDeviceId: profile.userDevice?.userDeviceId,
  }));
  // The selector above always builds an object, so a missing value can come just from the hook;
  // nothing is drawn then.
  if (!page) return null;
  const { devices, userId, myDeviceId } = page;
  return (
    <PageNavBar title={t("manage_device_list", "管理登录设备")} safeArea>
      {devices.length === 0 ? (
        <EmptyHint text={t("device_list.empty", "暂无登录设备")} />
      ) : (
        <>
          <FileTransferItem userId={userId} />
          {devices.map((device) => (
            <LoginDeviceItem
              key={device.userDeviceId}
              device={device}
              isThisDevice={device.userDeviceId === myDeviceId}
            />
          ))}
        </>
      )}
    </PageNavBar>
  );
}

/** Files go from one of my devices to another in the chat with myself. */
function FileTransferItem({ userId }: { userId: string }) {
  const { t } = useTranslation("home.message.login_device.widgets.file_transfer_item");
  return (
    <NoticeBar
      icon={iconFolder}
      text={t("open_file_transfer", "打开文件传输助手")}
      onTap={() => emit(new GoToChatAction({ userId, moveToTop: true }))}
    />
  );
}
