import { throwingApiClient } from "~/api";
import { entityCache } from "~/store/entity_cache";
import { getChat, getUser } from "~/store/entries/lookup";
import { currentState } from "~/store/store";

/** The id of my private chat with a user. Where there was none it begins now, or the call's failure is raised. */
export async function privateChatId(userId: string): Promise<string> {
  const known = getChat(currentState(), getUser(currentState(), userId)?.privateChatId);
  if (known?.chatBase) return known.chatId;
  const answer = await throwingApiClient.privateCreateOrGet({ userId });
  if (!answer.chat.chatId) throw new Error("the server gave no chat");
  entityCache.putChats([answer.chat]);
  return answer.chat.chatId;
}
