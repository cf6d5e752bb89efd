import { absoluteBackendUrl, throwingApiClient } from "~/api";
import * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** The link by which others find me, as it is written or as a code says it. */
export class OwnLinkAction extends action<{ asCode: boolean; expiresAt: bigint }, string>() {}

export function ownLinkReducersRegister() {
  registerReducer(OwnLinkAction, async ({ asCode, expiresAt }) => {
    const shareType = asCode ? dto.UserShareType.QR_CODE : dto.UserShareType.LINK;
    const answer = await throwingApiClient.userShareLinkGet({ expiresAt, shareType });
    return absoluteBackendUrl(asCode ? answer.userShareLinkQr : answer.userShareLink);
  });
}
