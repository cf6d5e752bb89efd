import { action } from "../store/event_bus";

/** Tells the server which chats stand at the top of my lists, so that the next start shows them at once. */
export class ChatListSnapshotSyncAction extends action() {}
