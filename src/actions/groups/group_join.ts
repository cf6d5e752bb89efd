import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { alreadyMemberCode, isServerRefusal, throwingApiClient } from "~/api";
import { nav } from "~/base/nav";
import type * as dto from "~/dto";
import { action } from "~/store/event_bus";
import { emit, registerReducer } from "~/store/store";

export interface GroupToJoin {
  readonly chatId: string;
  /** By which a card or a link lets people in. Public groups need none. */
  readonly groupJoinSession?: string;
}

/** The group that a card or a link leads into, as it is seen from outside. */
export class SharedGroupGetAction extends action<{ groupJoinSession: string }, dto.Chat>() {}

/** Joins a group and opens it, or asks to join. Gives whether its managers have to agree first. */
export class GroupJoinAction extends action<
  GroupToJoin & { note?: string },
  { readonly needVerify: boolean }
>() {}

/** What may be taken back of those whom a notice says to have joined. */
export class JoinRevokeOptionsGetAction extends action<
  { chatId: string; msgId: string },
  readonly dto.GroupMemberJoinRevokeOption[]
>() {}

/** Takes people out again who were invited by mistake. */
export class JoinRevokeAction extends action<{
  chatId: string;
  msgId: string;
  option: dto.GroupMemberJoinRevokeOption;
}>() {}

export function groupJoinReducersRegister() {
  registerReducer(
    SharedGroupGetAction,
    async (session) => (await throwingApiClient.groupGetByJoinSession(session)).chat,
  );
  registerReducer(
    JoinRevokeOptionsGetAction,
    async (notice) => (await throwingApiClient.groupMemberJoinRevokeOptionGet(notice)).optionList,
  );
  registerReducer(JoinRevokeAction, async (revoked) => {
    await throwingApiClient.groupMemberJoinRevoke(revoked);
  });

  registerReducer(GroupJoinAction, async ({ note: groupJoinNote, ...group }) => {
    const page = nav.topPage;
    const open = () => {
      if (nav.topPage !== page) return; // who has gone on stays there
      emit(new GoToChatAction({ chatId: group.chatId, moveToTop: true }));
    };
    try {
      const answer = await throwingApiClient.groupJoin({ ...group, groupJoinNote });
      if (!answer.needVerify) open();
      return answer;
    } catch (error) {
      if (isServerRefusal(error) && error.code === alreadyMemberCode) open();
      throw error;
    }
  });
}
