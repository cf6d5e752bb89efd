import { absoluteBackendUrl, throwingApiClient } from "~/api";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** The link that lets others into a group, as its code says it. */
export class GroupCodeLinkAction extends action<{ chatId: string; expiresAt: bigint }, string>() {}

export function groupShareReducersRegister() {
  registerReducer(GroupCodeLinkAction, async (wanted) => {
    const shareType = dto.GroupShareType.QR_CODE;
    const { groupShareLinkQr } = await throwingApiClient.groupShareLinkGet({
      ...wanted,
      shareType,
    });
    return absoluteBackendUrl(groupShareLinkQr);
  });
}
