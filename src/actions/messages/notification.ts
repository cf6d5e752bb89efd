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
    const msgIds = new Set(msgs.map(({ msgId }) => msgId));
    for (const chatId of new Set(msgs.map(({ msgBase }) => msgBase.chatId))) {
      notificationFollow(currentState(), chatId, msgIds);
    }
  });

  // Who looks at the app needs none, and neither does the next member.
  const backgroundMode = ({ uiGlobal }: VamuxContext) => uiGlobal.backgroundMode;
  sessionEffect(backgroundMode, (isHidden) => (isHidden ? undefined : clear()));
}

/** Of each chat the latest message stands for all. What has come may also have taken one back. */
function notificationFollow(
  state: VamuxContext,
  chatId: string,
  newIds: ReadonlySet<string>,
): void {
  const link = chatLink(state, chatId);
  const msg = notifiedMsg(state, chatId);
  if (!msg) return void platform.notificationsClear(link);
  const isNews = newIds.has(msg.msgId);
  void platform.notificationShow({ tag: link, link, isNews, ...notificationTexts(state, msg) });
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
