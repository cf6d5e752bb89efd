/*
 * Changes chats, chat groups and memberships through the phone's own actions and compares the
 * outcome with the phone's store or with the server. `emit` sends an action off without waiting,
 * `perform` gives its outcome, and `interfere` makes the server fail or answer late. Tests that
 * change a group first poll `shown` until the phone knows it, because an action for an unknown
 * chat fails.
 */
import * as dto from "~/dto";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";

/** My settings for a chat and its name, as the phone knows them. */
const shown = (phone: Phone, chatId: string) =>
  phone.lab(({ base, store }, chatId) => {
    // A chat that the phone doesn't know yet gives undefined for each of its fields instead of an
    // error, so `shown` can be polled until the chat arrives.
    const { chatBase, chatInfo, chatUserInfo } = store.getChat(store.currentState(), chatId) ?? {};
    return {
      name: chatBase?.groupBase.groupName,
      avatar: chatInfo?.groupInfo.groupAvatarType,
      isPinned: chatUserInfo?.isStickOnTop,
      isMuted: chatUserInfo?.isMuteNotification,
      remark: chatUserInfo?.groupUserInfo.groupRemark,
      toast: base.currentToast()?.message,
    };
  }, chatId);

test("settings that follow each other at once all reach the server", async ({ server, ann }) => {
  const { chatId } = await server.as(ann.phoneNumber).groupCreate({ groupName: "Lunch" });
  await begin(ann);
  await expect.poll(() => shown(ann, chatId)).toMatchObject({ name: "Lunch" });

  server.interfere("groupAvatarUpdate", { fail: 40000010, times: 1 }); // as if it had changed elsewhere
  await ann.lab(({ actions, dto, store }, chatId) => {
    // The update is a function of the current record, not a finished record. Pinning and then
    // muting so ends with both set, whereas a second record prepared beforehand would still say
    // that the chat isn't pinned.
    const set = (change: Partial<dto.ChatUserInfo>) =>
      store.emit(
        new actions.UpdateChatUserAction({
          chatId,
          chatUserInfoUpdate: (info) => dto.change(info, change),
        }),
      );
    set({ isStickOnTop: true });
    set({ isMuteNotification: true });
    const groupBaseUpdate = (group: dto.ChatBase_GroupBase) =>
      dto.change(group, { groupName: "Dinner" });
    const groupUserInfoUpdate = (mine: dto.ChatUserInfo_GroupUserInfo) =>
      dto.change(mine, { groupRemark: "Food" });
    store.emit(new actions.UpdateChatAction({ chatId, groupBaseUpdate }));
    store.emit(new actions.UpdateChatUserGroupAction({ chatId, groupUserInfoUpdate }));
    const avatar = { groupAvatarType: dto.GroupAvatarType.GROUP_AVATAR_TEXT };
    store.emit(new actions.UpdateGroupAvatarAction({ request: { chatId, ...avatar } }));
  }, chatId);
  // The avatar must arrive although its first request fails, and without a toast about that
  // failure.
  const settings = { isPinned: true, isMuted: true, remark: "Food", toast: undefined };
  const group = { name: "Dinner", avatar: dto.GroupAvatarType.GROUP_AVATAR_TEXT };
  await expect.poll(() => shown(ann, chatId)).toMatchObject({ ...settings, ...group });
});

test("a setting that the server refuses tells so", async ({ server, ann, bob }) => {
  const group = { groupName: "Lunch", userIdList: [ann.userId] };
  // Bob owns the group and Ann is a plain member, so the server turns down her attempt to make it
  // public.
  const { chatId } = await server.as(bob.phoneNumber).groupCreate(group);
  await begin(ann);
  await expect.poll(() => shown(ann, chatId)).toMatchObject({ name: "Lunch" });

  const told = await ann.lab(({ actions, base, dto, store }, chatId) => {
    // Listening starts before the action is sent, or a quick toast could be missed. If none comes,
    // the promise stays open and the test runs into its time limit.
    const told = new Promise((resolve) => {
      base.listenToToast(() => resolve(base.currentToast()?.message));
    });
    const groupBaseUpdate = (group: dto.ChatBase_GroupBase) =>
      dto.change(group, { groupIsPublic: true });
    store.emit(new actions.UpdateChatAction({ chatId, groupBaseUpdate }));
    return told;
  }, chatId);
  expect(told).toBeTruthy();
});

test("nobody is told that a change was made which wasn't", async ({ server, ann }) => {
  await begin(ann);
  // Without `times` the failure isn't limited to the first request, so trying again wouldn't help
  // either.
  server.interfere("chatHide", { fail: 500 });
  const outcomes = await ann.lab(async ({ actions, store }) => {
    const [chatId = ""] = store.currentState().chat.byId.keys();
    const unchanged = <R>(record: R) => record;
    // One wish is refused by the server, the two others name a chat that the phone doesn't have.
    // None of them may report success.
    const wishes = [
      new actions.HideChatAction({ chatId }),
      new actions.UpdateChatAction({ chatId: "unknown", groupBaseUpdate: unchanged }),
      new actions.UpdateChatUserAction({ chatId: "unknown", chatUserInfoUpdate: unchanged }),
    ];
    return (await Promise.all(wishes.map((wish) => store.perform(wish)))).map(({ ok }) => ok);
  });
  expect(outcomes).toEqual([false, false, false]);
});

test("I sort my chats into groups, also with several changes at once", async ({ server, ann }) => {
  const me = server.as(ann.phoneNumber);
  const chatIds = (await me.chatListGet({ limit: 2n })).chatIdList;
  const stranger = server.as("13800138040").userId;
  /** "Work 2": a group with two chats. */
  const groups = async () =>
    (await me.chatCustomGroupInfoGet({})).chatCustomGroupInfo.chatCustomGroupList.map(
      ({ chatGroupName, chatIdList }) => `${chatGroupName} ${chatIdList.length}`,
    );
  await begin(ann);

  const answers = await ann.lab(
    async ({ actions, store }, { chatIds, stranger }) => {
      const ask = async (action: object) => {
        const { ok, reason } = await store.perform(action);
        return ok ? "done" : reason;
      };
      // Looks the id up at the moment of the call and gives an empty one if the name isn't there,
      // so `add` works only after "Work" has been created.
      const groupId = (name: string) =>
        store
          .currentState()
          .chat.chatCustomGroupInfo.chatCustomGroupList.find((each) => each.chatGroupName === name)
          ?.chatGroupId ?? "";
      const create = (name: string) => ask(new actions.CreateChatCustomGroupAction({ name }));
      const add = (ids: readonly string[], isUser = false) => {
        const itemList = ids.map((id) => ({ id, isUser }));
        return ask(new actions.AddToChatCustomGroupAction({ groupId: groupId("Work"), itemList }));
      };
      // The lines run one after another, the wishes within a line at once. Of two groups named
      // "Work" one is created and the other refused. Two chats and one person make 3 entries; 198
      // more would make 201, which is refused as a whole with "exceed". Renaming a group that
      // doesn't exist fails without a reason.
      return [
        ...(await Promise.all([create("Work"), create("Work"), create("Home")])),
        ...(await Promise.all([add(chatIds), add([stranger], true)])),
        await add(Array.from({ length: 198 }, (_, index) => `${index}`)),
        await ask(new actions.RenameChatCustomGroupAction({ groupId: "deleted", name: "Rest" })),
      ];
    },
    { chatIds, stranger },
  );
  const refused = ["exceed", undefined];
  expect(answers).toEqual(["done", "分组名称已存在！", "done", "done", "done", ...refused]);
  expect(await groups()).toEqual(["Work 3", "Home 0"]);

  await ann.lab(({ actions, store }, chatId) => {
    const { chatCustomGroupList } = store.currentState().chat.chatCustomGroupInfo;
    // Relies on the groups standing in the order shown by the check above, "Work" before "Home".
    const [work, home] = chatCustomGroupList.map(({ chatGroupId }) => chatGroupId);
    // Both changes go out at once, and neither may undo the other: "Work" falls from 3 to 2 while
    // "Home" disappears.
    store.emit(new actions.RemoveFromChatCustomGroupAction({ groupId: work ?? "", chatId }));
    store.emit(new actions.DeleteChatCustomGroupAction({ groupId: home ?? "" }));
  }, chatIds[0] ?? "");
  await expect.poll(groups).toEqual(["Work 2"]);
});

test("who has left a group is out of it, also when an older answer comes late", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const owner = server.as(bob.phoneNumber);
  const members = [ann.userId, cat.userId];
  const { chatId } = await owner.groupCreate({ groupName: "Lunch", userIdList: members });
  const membership = { chatId, userId: cat.userId };
  const isInside = () =>
    ann.lab(({ store }, { chatId, userId }) => {
      const membership = store.getUser(store.currentState(), userId)?.byChat?.get(chatId);
      // An entry for the chat isn't enough to be a member; it has to hold a `chatUserBase`.
      return membership?.chatUserBase !== undefined;
    }, membership);
  const fetch = () =>
    ann.lab(async ({ store }, { chatId, userId }) => {
      const chatIdsByUser = new Map([[userId, [chatId]]]);
      await store.entityCache.fetchUsers([userId], { chatIdsByUser, force: true });
    }, membership);
  await begin(ann);
  await expect.poll(() => shown(ann, chatId)).toMatchObject({ name: "Lunch" });

  server.interfere("userGet", { answerDelayMs: 500 });
  const asked = server.asked("userGet").length;
  const late = fetch();
  // The removal waits until the request has reached the server. The answer, held back for 500 ms,
  // then arrives after Cat has left and must not bring her back.
  await expect.poll(() => server.asked("userGet").length).toBeGreaterThan(asked);
  await owner.groupMemberListUpdate({ chatId, userIdList: [cat.userId], isRemove: true });
  await late;
  await expect.poll(isInside).toBe(false);

  // Lifts the delay. Having left must not keep Cat out for good: once she is added again, the
  // phone has to show her inside.
  server.interfere("userGet", {});
  await owner.groupMemberListUpdate({ chatId, userIdList: [cat.userId] });
  await expect.poll(isInside).toBe(true);
});
