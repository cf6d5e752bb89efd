/** How far I have read the chats, as far as it isn't said by the messages on the screen. */
import { newClientId } from "../base/id";
import { action } from "../store/event_bus";

/** Moves the read position to the newest message of a chat in which nothing is unread. */
export class ChatReadToLatestAction extends action<{ chatId: string }>() {}

/** Goes with what this device tells the server about reading, so that it knows its own news. */
export const chatUnreadOperationId = newClientId();
