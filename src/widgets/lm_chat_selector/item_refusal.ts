/*
 * Judges an entry by the store and the options, without changing either. `itemRefusal` gives the
 * first reason that holds, so the order of its checks decides what is reported, while
 * `isItemTaken` says whether the entry shows as chosen. Both rely on `isInside`.
 */
import { isGroupOwnerOrAdmin } from "~/store/entries/chat_predicates";
import { getChat, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { type ChatSelectorItem, hasItem } from "~/widgets/item_cell/item";
import type { ChatSelectorOptions } from "./chat_select";

/** Why an entry can't be chosen. */
export type ItemRefusal =
  "otherKind" | "inside" | "noCollaboration" | "noRtc" | "noManager" | "notMember";

/** It shows as chosen, whatever the member does. */
export function isItemTaken(
  state: VamuxContext,
  item: ChatSelectorItem,
  options: ChatSelectorOptions,
): boolean {
  return hasItem(options.fixed, item) || isInside(state, item, options);
}

/**
 * Being fixed is no reason here; `ChatSelectorController.choose` ignores taps on such entries by
 * itself.
 */
export function itemRefusal(
  state: VamuxContext,
  item: ChatSelectorItem,
  options: ChatSelectorOptions,
): ItemRefusal | undefined {
  const { types, requireManager, checkCollaboration, checkRtc } = options;
  if (!types.includes(item.type)) return "otherKind";
  if (item.type === "GROUP") {
    const chat = getChat(state, item.id);
    // A missing chat, a missing `chatUserBase` or any `isRemoved` other than undefined means no
    // membership.
    const isMember = chat?.chatUserBase && chat.group?.isRemoved === undefined;
    if (requireManager && !(isMember && isGroupOwnerOrAdmin(chat))) return "noManager";
    return isMember ? undefined : "notMember";
  }
  if (item.type !== "USER") return undefined;
  // A user who isn't in the store is not refused, as each check below needs a field that is
  // present.
  const user = getUser(state, item.id);
  if (checkCollaboration && user?.disallowCollaborationToMe) return "noCollaboration";
  if (checkRtc && user?.disallowRtc) return "noRtc";
  return isInside(state, item, options) ? "inside" : undefined;
}

function isInside(
  state: VamuxContext,
  { type, id }: ChatSelectorItem,
  { checkInside }: ChatSelectorOptions,
): boolean {
  if (type !== "USER" || !checkInside) return false;
  return getUser(state, id)?.byChat?.get(checkInside)?.chatUserBase !== undefined;
}
