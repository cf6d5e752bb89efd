import { BoundedQueue } from "~/base/bounded_queue";
import { nav } from "~/base/nav";
import { translate } from "~/base/text";
import { type DevicePermission, platform } from "~/platform";
import { showInfoDialog } from "~/widgets/lm_dialog/app_dialog";
import { PermissionNotice } from "./PermissionNotice";

interface PermissionWish {
  /** What the notice says that explains the wish as long as the device asks. */
  readonly title: string;
  readonly message: string;
  readonly permissions: readonly DevicePermission[];
}

/** One wish at a time: each holds the only place. */
const turn = new BoundedQueue<PermissionWish>(1);

/**
 * Whether the app may use what it wants to. Asks only for what the member hasn't decided yet. False also when
 * the page that wanted it has been left meanwhile.
 */
export async function permissionRequestWithNotice(wish: PermissionWish): Promise<boolean> {
  if (wish.permissions.length === 0) return true;
  const page = nav.topPage;
  await turn.put(wish);
  try {
    return await ask(wish, () => nav.topPage === page);
  } finally {
    void turn.take();
  }
}

async function ask(wish: PermissionWish, isWanted: () => boolean): Promise<boolean> {
  const states = await Promise.all(wish.permissions.map(platform.permissionState));
  if (states.includes("denied")) {
    await permissionLackTell();
    return false;
  }
  if (states.every((state) => state === "granted")) return true;
  if (!isWanted()) return false;
  const notice = nav.show("popup", { view: <PermissionNotice {...wish} /> });
  try {
    return await platform.permissionRequest(wish.permissions);
  } finally {
    nav.close(notice.id);
  }
}

/** Only the member can change it, where the device keeps what apps may do. */
export function permissionLackTell(): Promise<boolean> {
  return showInfoDialog(
    translate("common.privacy.tips.title", "权限提示"),
    translate("common.privacy.tips.description", "暂无权限！请打开应用设置页面重新设置相关权限！"),
  );
}
