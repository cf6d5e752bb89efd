import { chatLink } from "~/actions/app_link";
import { MsgPushedAction } from "~/actions/session/inbox";
import type * as dto from "~/dto";
import { platform } from "~/platform";
import { entityCache } from "~/store/entity_cache";
import { getChat, getMsg, getUser } from "~/store/entries/lookup";
import { isMsgNotified, notificationTexts } from "~/store/messages/notification";
import { UiMsg, type VamuxContext } from "~/store/records";
import { currentState, onStoreReset, registerReducer } from "~/store/store";
import { storeEffect } from "~/store/store_effect";

/** While the app is in the background, the device tells of what is said. */
export function notificationReducersRegister() {
  registerReducer(MsgPushedAction, async ({ msgs }) => {
    if (platform.isInForeground()) return;
    await Promise.all(msgs.map(recordsLoad));
    const state = currentState();
    // Of each chat the latest stands for all.
    const latest = new Map<string, UiMsg>();
    for (const pushed of msgs) {
      const msg = getMsg(state, pushed.msgId) ?? UiMsg.fromMsg(pushed);
      if (isMsgNotified(state, msg)) latest.set(pushed.msgBase.chatId, msg);
    }
    if (platform.isInForeground()) return;
    for (const [chatId, msg] of latest) {
      const link = chatLink(state, chatId);
      void platform.notificationShow({ tag: link, link, ...notificationTexts(state, msg) });
    }
  });

  // Who looks at the app needs none, and neither does the next member.
  const backgroundMode = ({ uiGlobal }: VamuxContext) => uiGlobal.backgroundMode;
  onStoreReset(storeEffect(backgroundMode, (isHidden) => (isHidden ? undefined : clear())));
}

function clear(): undefined {
  void platform.notificationsClear();
}

/** Someone may have just begun to write to me. */
async function recordsLoad({ msgBase: { chatId, senderId } }: dto.Msg): Promise<void> {
  const state = currentState();
  await Promise.all([
    getChat(state, chatId)?.chatBase ?? entityCache.fetchChats([chatId]),
    getUser(state, senderId)?.userBase ?? entityCache.fetchUsers([senderId]),
  ]);
}
