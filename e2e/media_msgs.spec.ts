/*
 * Sends pictures, videos and files through the app's actions and reads from the server's log of
 * requests what went out, in which order and how often. One test is about the kind of message a
 * file becomes, two about order when uploads are slow, fail or are paused, and the last about one
 * upload shared by two chats. Delays per chunk make large files slower than small ones, so that an
 * order by completion would show.
 */
import type { LocalServer } from "../server";
import { expect, test } from "./fixtures";
import { heldUp } from "./held_up";
import { PrivateChat } from "./private_chat";

/**
 * In the order in which the server was asked. A request that was answered with a failure is in it
 * too.
 */
const sentBodies = (server: LocalServer) =>
  server.asked("msgSend").map(({ msgContent }) => msgContent.body);

test("pictures and videos go as what they are, or else as files", async ({ server, ann, bob }) => {
  const { id } = await PrivateChat.of(server, ann, bob);
  const expected = await ann.lab(async ({ actions, store, transfer }, chatId) => {
    const MB = 1024 * 1024;
    const picture = await transfer.paint(400, 300);
    // The clip is meant to last 700 ms, which the check of the duration below relies on.
    const clip = await transfer.film(320, 180, 700);
    // Fills the picture up with zero bytes to exactly `size`. That has to be at least the
    // picture's own size, as an array can't have a negative length.
    const padded = (size: number, name: string, type: string) =>
      new File([picture, new Uint8Array(size - picture.size)], name, { type });
    // It only says that it is so big: half a gigabyte takes long.
    const clipOf = (size: number) =>
      Object.defineProperty(new File([clip], clip.name, clip), "size", { value: size });
    // The pairs sit at the limits: a video of 500 MB less one byte is still a video, one of 500 MB
    // is a file. A JPEG of 6 MB is an image and one just over 20 MB a file, while a GIF of 6 MB is
    // already a file. What can't be read as its type says goes as a file as well.
    const files: [File, string][] = [
      [clip, "video"],
      [clipOf(500 * MB - 1), "video"],
      [clipOf(500 * MB), "file"],
      [new File(["?"], "unknown.mov", { type: "video/quicktime" }), "file"],
      [padded(6 * MB, "photo.jpg", "image/jpeg"), "image"],
      [padded(20 * MB + 1, "photo.jpg", "image/jpeg"), "file"],
      [padded(5 * MB, "moving.gif", "image/gif"), "image"],
      [padded(6 * MB, "moving.gif", "image/gif"), "file"],
      [new File(["?"], "unknown.heic", { type: "image/heic" }), "file"],
    ];
    // One after the other, so that the requests are in the order of the table.
    for (const [file] of files) {
      await store.perform(
        new actions.MediaMsgsSendAction({ chatId, files: [file], needOrigin: false }),
      );
    }
    return files.map(([, kind]) => kind);
  }, id);
  const bodies = sentBodies(server);
  expect(bodies.map((body) => body.case)).toEqual(expected);
  expect(bodies[0]?.value).toMatchObject({
    video: { videoWidth: 320n, videoHeight: 180n, videoPreview: { imageWidth: 320n } },
  });
  // A missing duration counts as 0, which is 0.7 away from the expected value and so fails the
  // check below. Durations between 0.2 and 1.2 seconds pass.
  const { videoDuration = 0 } = bodies[0]?.case === "video" ? bodies[0].value.video : {};
  expect(Math.abs(videoDuration - 0.7)).toBeLessThan(0.5);
});

test("pictures chosen together arrive in their order, and wait for no video or failure", async ({
  server,
  ann,
  bob,
}) => {
  const { id } = await PrivateChat.of(server, ann, bob);
  server.world.files.chunkSize = 64 * 1024;
  server.files.interfere = () => ({ delayMs: 200 }); // so that the larger one takes longer
  // This hits the first message that is sent, which is the picture of width 600. The others have
  // to come all the same.
  server.interfere("msgSend", { fail: 500, times: 1 });
  await ann.lab(async ({ actions, store, transfer }, chatId) => {
    const clip = await transfer.film(320, 180);
    // Large and small pictures alternate, so that an order by finished uploads would differ from
    // the chosen one. The padding adds about 61 chunks of 64 KB to the video, which makes it by
    // far the slowest.
    const files = [
      await transfer.paintNoise(600, 600),
      await transfer.paint(300, 300),
      new File([clip, new Uint8Array(4_000_000)], clip.name, clip),
      await transfer.paintNoise(400, 400),
      await transfer.paint(200, 200),
    ];
    await store.perform(new actions.MediaMsgsSendAction({ chatId, files, needOrigin: false }));
  }, id);
  const sizes = sentBodies(server).map(({ value }) =>
    value && "image" in value ? Number(value.image.imageWidth) : "video",
  );
  // The video was chosen third but comes last: the pictures keep their order among themselves and
  // don't wait for it.
  expect(sizes).toEqual([600, 300, 400, 200, "video"]);
});

for (const way of ["chosen", "shared"]) {
  test(`files ${way} together arrive in their order, and wait for none that has failed or is held`, async ({
    server,
    ann,
    bob,
  }) => {
    const { id } = await PrivateChat.of(server, ann, bob);
    server.world.files.chunkSize = 16 * 1024;
    server.files.interfere = () => ({ delayMs: 50 }); // so that the larger one takes longer
    server.interfere("msgSend", { fail: 500, times: 1 });
    // The first file is noise and takes several chunks, the second holds just its own name. Both
    // ways return before the uploads are done, so that the test can step in meanwhile.
    const send = (names: readonly [string, string]) =>
      ann.lab(
        async ({ actions, store, transfer }, { chatId, names: [large, small], way }) => {
          const files = [
            new File([await transfer.paintNoise(300, 300)], large),
            new File([small], small),
          ];
          if (way === "chosen")
            return store.emit(new actions.FileMsgsSendAction({ chatId, files }));
          const msgs = await Promise.all(files.map((file) => actions.mediaMsg(file, true)));
          // The shared way first makes the messages and then fans them out to the one chat. `void`
          // leaves the sending running, like `emit` does above.
          void new actions.MsgFanOut(msgs).send([{ target: chatId }]);
        },
        { chatId: id, names, way },
      );
    const sentNames = () =>
      sentBodies(server).map(({ value }) => value && "file" in value && value.file.filename);
    await send(["failing", "next"]);
    await expect.poll(sentNames).toEqual(["failing", "next"]);

    // The uploads get no answer until `goOn` is called, so "held" can't be finished before it is
    // paused.
    const { until, goOn } = heldUp();
    server.files.interfere = () => ({ delayMs: 50, until });
    await send(["held", "passing"]);
    const holdOrGoOn = () =>
      ann.lab(async ({ member, store }, chatId) => {
        const upload = () => {
          // The last message is "passing", so the one before it is "held".
          const place = store.getChat(store.currentState(), chatId)?.msgList?.get(-2);
          return store.getMsg(store.currentState(), place?.msgId)?.uploadList?.[0];
        };
        // The controller appears only once the upload has begun, and without it there is nothing
        // to pause. The same function resumes an upload that is paused.
        await member.until(() => upload()?.uploadController !== undefined);
        if (upload()?.progress?.isPause) upload()?.uploadController?.resume();
        else upload()?.uploadController?.pause();
      }, id);
    await holdOrGoOn();
    goOn();
    // "held" stands earlier in the chat, yet "passing" goes out before it. After the second call
    // of `holdOrGoOn` the held one follows.
    await expect.poll(sentNames).toEqual(["failing", "next", "passing"]);
    await holdOrGoOn();
    await expect.poll(sentNames).toEqual(["failing", "next", "passing", "held"]);
  });
}

test("a file for two chats goes up once, also when one of them does without it", async ({
  server,
  ann,
  bob,
  cat,
}) => {
  const withCat = await PrivateChat.of(server, ann, cat);
  const withBob = await PrivateChat.of(server, ann, bob);
  // Keeps the upload going long enough for a message to be deleted meanwhile.
  server.files.interfere = () => ({ delayMs: 500 });
  await ann.lab(
    async ({ actions, member, store }, [chatId = "", other = ""]) => {
      const file = new File(["?"], "notes.txt");
      const send = (chatId: string) =>
        store.perform(new actions.FileMsgsSendAction({ chatId, files: [file] }));
      // Both are started without waiting, so that the two messages want the same file at the same
      // time.
      const sent = [send(chatId), send(other)];
      const mine = () => store.getChat(store.currentState(), chatId)?.msgList?.last()?.msgId ?? "";
      await member.until((state) =>
        Boolean(store.getMsg(state, mine())?.uploadList?.[0]?.uploadController),
      );
      // Takes the message out of the first chat during the upload. The other chat still needs the
      // file, so the upload mustn't end with it.
      await store.perform(new actions.MsgDeleteAction({ chatId, msgIds: [mine()] }));
      await Promise.all(sent);
      await send(chatId);
    },
    [withCat.id, withBob.id],
  );
  // The deleted message was never sent. Cat's chat comes second because of the later `send`, which
  // finds the file already uploaded: one preparation serves all three.
  expect(server.asked("msgSend").map(({ chatId }) => chatId)).toEqual([withBob.id, withCat.id]);
  expect(server.asked("fileUploadPrepare")).toHaveLength(1);
});
