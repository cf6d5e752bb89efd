import { defaultApiClient } from "~/api";
import { action } from "~/store/event_bus";
import { typingNoticeAllowed } from "~/store/messages/typing";
import { currentState, registerReducer } from "~/store/store";

/** I am typing in a chat, or not any more. To be told at every key. */
export class TypingAction extends action<{ chatId: string; isTyping: boolean }>() {}

/** The other one sees it a little longer than this. */
const REPEAT_MS = 3000;

export function typingReducersRegister() {
  let told = { chatId: "", at: 0 };

  registerReducer(TypingAction, async ({ chatId, isTyping }) => {
    const wasTold = told.chatId === chatId;
    if (isTyping) {
      if (wasTold && Date.now() - told.at < REPEAT_MS) return;
      if (!typingNoticeAllowed(currentState(), chatId)) return;
      told = { chatId, at: Date.now() };
    } else {
      if (!wasTold) return;
      told = { chatId: "", at: 0 };
    }
    await defaultApiClient.msgTypingSend({ chatId, isTyping });
  });
}
