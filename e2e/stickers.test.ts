/*
 * Checks a member's sticker collection without a screen: actions are performed in the phone's
 * store through phone.lab, and the outcome is read from that store and from the requests the
 * server got. Values from a test are handed to lab as a further argument. Since the collection
 * arrives some time after begin, and changes from another phone later still, the tests poll for it
 * rather than read it once. Failures are set with server.interfere ahead of the action that should
 * meet them.
 */
import type { MessageInitShape } from "@bufbuild/protobuf";
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { begin } from "./member";
import { PrivateChat } from "./private_chat";
import { expect, type Phone, test } from "./screenless";

const stickerGroupId = "favorite";

/** Someone's favourites, as their phone has them. */
const favorites = (phone: Phone) =>
  phone.lab(({ store }) => store.getStickerGroup(store.currentState(), "favorite")?.stickerIdList);

/** Stickers that nobody has yet. */
async function stickersMake(server: LocalServer, count: number): Promise<string[]> {
  const artist = server.as("13800138004");
  // All are requested at once, yet Promise.all keeps the order of the array, so the ids don't
  // depend on which answer came first.
  const made = Array.from({ length: count }, () => artist.stickerCreate({ stickerName: "新" }));
  return (await Promise.all(made)).map(({ sticker }) => sticker.stickerId);
}

test("stickers that are added at the same instant all stay, in the order asked for", async ({
  server,
  ann,
  cat,
}) => {
  await begin(ann);
  await expect.poll(() => favorites(ann)).toHaveLength(3);
  const [first = "", second = "", third = ""] = (await favorites(ann)) ?? [];
  const [a = "", b = ""] = await stickersMake(server, 2);
  const outcomes = await ann.lab(
    async ({ actions, store }, { stickerGroupId, a, b, moved }) => {
      // All three are started before any is answered. The move names a, which the first action is
      // still adding, so it can only work if they take effect in turn.
      const changes = [
        new actions.StickerInfoAddAction({ stickerGroupId, stickerId: a }),
        new actions.StickerInfoAddAction({ stickerGroupId, stickerId: b }),
        new actions.StickersMoveToFrontAction({ stickerGroupId, stickerIds: moved }),
      ];
      return (await Promise.all(changes.map(store.perform))).map(({ ok }) => ok);
    },
    { stickerGroupId, a, b, moved: [third, a] },
  );
  expect(outcomes).toEqual([true, true, true]);
  // An added sticker goes to the front: first a, first, second, third, then b, a, first, second,
  // third. Moving third and a ahead of the rest gives this order.
  const inOrder = [third, a, b, first, second];
  expect(await favorites(ann)).toEqual(inOrder);

  // Cat's phone signs in as Ann here, so both phones have the same collection.
  await begin(cat, ann);
  await expect.poll(() => favorites(cat), { message: "on another phone" }).toEqual(inOrder);
  await cat.lab(
    async ({ actions, store }, stickerIds) => {
      const group = { stickerGroupId: "favorite", stickerIds };
      await store.perform(new actions.StickersRemoveAction(group));
    },
    [a, first],
  );
  await expect.poll(() => favorites(ann)).toEqual([third, b, second]);
});

test("the favourites are made once, and nobody waits for a server that refuses them", async ({
  server,
  ann,
}) => {
  const member = server.world.member(ann.userId);
  // Emptied before the phone signs in, so that it finds no favourites and has to make them.
  member.stickers = dto.change(member.stickers, { stickerGroupList: [] });
  server.interfere("userStickerInfoUpdate", { fail: 40000010, times: 2 }); // as if it had changed
  const load = () =>
    ann.lab(({ actions, store }) => store.perform(new actions.StickerInfoLoadAction()));
  await begin(ann);
  await expect.poll(() => server.asked("userStickerInfoUpdate").length).toBe(2);
  // The two refusals are used up by now, so this load sends the third request, which makes the
  // group. The load after it finds the group and sends none, hence 3 in the end.
  expect(await load()).toMatchObject({ ok: true });
  await expect.poll(() => favorites(ann)).toEqual([]);
  await load();
  expect(server.asked("userStickerInfoUpdate")).toHaveLength(3);
});

test("the picture or sticker of a message joins my favourites", async ({ server, ann, bob }) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const [stickerId = ""] = await stickersMake(server, 1);
  const image = dto.make(dto.FileImageSchema, {
    image: server.world.files.add("a.png", "image/png", new Uint8Array(9)),
  });
  const hear = async (body: MessageInitShape<typeof dto.MsgContentSchema>["body"]) => {
    // Derived from the body, so that type and content can't disagree.
    const msgType = dto.msgTypeOf(body?.case);
    const msgContent = { body };
    return (await server.as(bob.phoneNumber).msgSend({ chatId: chat.id, msgType, msgContent }))
      .msgId;
  };
  const [text = ""] = await chat.hear("hi");
  const msgs = {
    sticker: await hear({ case: "sticker", value: { sticker: { stickerId } } }),
    image: await hear({ case: "image", value: { image } }),
  };
  /** Whether it is offered, and what the member is told. */
  const add = (msgId: string) =>
    ann.lab(async ({ actions, base, store }, msgId) => {
      // The store judges only messages it holds, so this one is fetched first.
      await store.entityCache.fetchMsgs([msgId]);
      const state = store.currentState();
      const isOffered = store.canAddSticker(state, store.getMsg(state, msgId));
      if (!isOffered) return "not offered";
      const { reason } = await store.perform(new actions.MsgStickerAddAction({ msgId }));
      return reason ?? base.currentToast()?.message;
    }, msgId);

  expect(await add(text)).toBe("not offered");
  // The first attempt meets the failure, the second adds it, and by the third it is already in the
  // collection.
  for (const msgId of [msgs.sticker, msgs.image]) {
    server.interfere("userStickerInfoAdd", { fail: 500, times: 1 });
    expect(await add(msgId)).toBe("操作失败");
    expect(await add(msgId)).toBe("添加表情包成功");
    expect(await add(msgId)).toBe("not offered");
  }
  const held = await favorites(ann);
  // The three from the start and two new ones. The image was added last and took the front, which
  // puts the sticker at index 1.
  expect(held).toHaveLength(5);
  expect(held?.[1]).toBe(stickerId);
});

test("without my collection here, nothing is added to it", async ({ server, ann }) => {
  server.interfere("userStickerInfoGet", { fail: 500 });
  await begin(ann);
  const added = await ann.lab(({ actions, store }) =>
    store.perform(new actions.StickerInfoAddAction({ stickerGroupId: "favorite", stickerId: "1" })),
  );
  expect(added).toMatchObject({ ok: false });
  // The phone itself turns the action down; no request goes out.
  expect(server.asked("userStickerInfoAdd")).toHaveLength(0);
});
