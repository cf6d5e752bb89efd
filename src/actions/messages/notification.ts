import { chatLink } from "~/actions/app_link";
import { MsgPushedAction } from "~/actions/session/inbox";
import type * as dto from "~/dto";
import { platform } from "~/platform";
import { entityCache } from "~/store/entity_cache";
import { getChat, getUser } from "~/store/entries/lookup";
import { notificationTexts, notifiedMsg } from "~/store/messages/notification";
import type { VamuxContext } from "~/store/records";
import { currentState, registerReducer } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";

/** While the app is in the background, the device tells of what is said. */
export function notificationReducersRegister() {
  registerReducer(MsgPushedAction, async ({ msgs }) => {
    if (platform.isInForeground()) return;
    await Promise.all(msgs.map(recordsLoad));
    if (platform.isInForeground()) return;
    notificationsFollow(currentState(), msgs);
  });

  // Who looks at the app needs none, and neither does the next member.
  const backgroundMode = ({ uiGlobal }: VamuxContext) => uiGlobal.backgroundMode;
  sessionEffect(backgroundMode, (isHidden) => (isHidden ? undefined : clear()));
}

/**
 * Of each chat the latest message stands for all. What has come may also have taken one back. After a night
 * without a network much comes together, and only the last of it is heard.
 */
function notificationsFollow(state: VamuxContext, came: readonly dto.Msg[]): void {
  const chatIds = [...new Set(came.map(({ msgBase }) => msgBase.chatId))];
  const latest = new Map(chatIds.map((chatId) => [chatId, notifiedMsg(state, chatId)]));
  const toldIds = new Set(Array.from(latest.values(), (msg) => msg?.msgId));
  const newIds = came.flatMap(({ msgId }) => (toldIds.has(msgId) ? msgId : []));
  for (const [chatId, msg] of latest) {
    const link = chatLink(state, chatId);
    if (!msg) void platform.notificationsClear(link);
    else {
      const newsId = newIds.find((id) => id === msg.msgId);
      const rings = newIds.at(-1) === msg.msgId;
      const texts = notificationTexts(state, msg);
      void platform.notificationShow({ tag: link, link, newsId, rings, ...texts });
    }
  }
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
