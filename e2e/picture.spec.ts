/*
 * Runs the phone's picture code in Ann's lab page and checks what comes out: sizes, limits,
 * refusals and, last, a whole sending. Pictures are painted inside the page, and only plain values
 * such as sizes, flags and encoded records come back to the test. The last test goes on from the
 * phone to the server's file requests and to Bob, who fetches what Ann sent.
 */
import * as dto from "~/dto";
import { expect, test } from "./fixtures";
import { begin } from "./member";
import type { Phone } from "./phone";
import { PrivateChat } from "./private_chat";

// The longer side shrinks to 1024 for the large copy and to 36 for the thumb; 500x300 keeps its
// size as the large one. The other side is rounded down but stays at least 1: for 4000x50, 1024 *
// 50 / 4000 = 12.8 gives 12, and 36 * 50 / 4000 = 0.45 gives 1.
for (const { photo, large, thumb } of [
  { photo: "4000x3000", large: "1024x768", thumb: "36x27" },
  { photo: "3000x4000", large: "768x1024", thumb: "27x36" },
  { photo: "500x300", large: "500x300", thumb: "36x21" },
  { photo: "4000x50", large: "1024x12", thumb: "36x1" },
]) {
  test(`a picture of ${photo} goes as ${large}, with ${thumb} inside the message`, async ({
    ann,
  }) => {
    const prepared = await ann.lab(async ({ transfer }, photo) => {
      const [width = 0, height = 0] = photo.split("x").map(Number);
      const image = await transfer.imageCompress(await transfer.paint(width, height));
      // Decodes the file itself, so that the size the code reports, in told, is held against the
      // real one.
      const sizeOf = async (file?: File) => {
        const { width, height } = await createImageBitmap(file as File);
        return `${width}x${height}`;
      };
      return {
        large: await sizeOf(image?.large.file),
        thumb: await sizeOf(image?.thumb.file),
        told: `${image?.large.width}x${image?.large.height}`,
        color: image?.dominantColor,
      };
    }, photo);
    expect(prepared).toEqual({
      large,
      thumb,
      told: large,
      color: expect.stringMatching(/^#[bc]./),
    });
  });
}

for (const { name, limit } of [
  { name: "wave.gif", limit: 5 * 1024 * 1024 },
  { name: "photo.png", limit: 20 * 1024 * 1024 },
]) {
  test(`${name} may have ${limit} bytes and no more`, async ({ ann }) => {
    const prepare = (size: number) =>
      ann.lab(
        async ({ transfer, base }, { name, size }) => {
          const picture = await transfer.paint(10, 10);
          // Fills the file up to exactly the wanted size, so the limit is met to the byte.
          const rest = new Uint8Array(size - picture.size); // readers stop at the picture's end
          const file = new File([picture, rest], name, { type: `image/${name.slice(-3)}` });
          const image = await transfer.imageCompress(file, { needOrigin: true });
          return {
            isReady: image !== undefined,
            isSentAsItIs: image?.large.file === file,
            toast: base.currentToast()?.message,
          };
        },
        { name, size },
      );
    // The GIF must come back as the very same File object, while the PNG is made anew. The page
    // compares them, since identity would be lost on the way to the test.
    const isSentAsItIs = name === "wave.gif";
    // The size that fits goes first: both runs share a page, and a refusal's toast could still be
    // up.
    expect(await prepare(limit)).toEqual({ isReady: true, isSentAsItIs, toast: undefined });
    expect(await prepare(limit + 1)).toMatchObject({ isReady: false, toast: "文件体积过大" });
  });
}

// Both calls get the same photo object, so a result remembered without its size would give 128
// twice.
test("a picture that was an avatar before is sent as big as any other", async ({ ann }) => {
  const widths = await ann.lab(async ({ transfer }) => {
    const photo = await transfer.paint(2000, 1000);
    const avatar = await transfer.imageCompress(photo, { largeSize: 128 });
    const picture = await transfer.imageCompress(photo);
    return [avatar?.large.width, picture?.large.width];
  });
  expect(widths).toEqual([128, 1024]);
});

test("what isn't a picture is nothing to send", async ({ ann }) => {
  const image = await ann.lab(({ transfer }) => transfer.imageCompress(new File(["?"], "a.png")));
  expect(image).toBeUndefined();
});

/**
 * Paints the photo anew at each call, so a repeated sending can be recognised only by content. The
 * uploaded record is read after the action has run; if there is none, an empty one is encoded
 * instead.
 */
const sendPicture = (phone: Phone, chat: PrivateChat) =>
  phone.lab(async ({ actions, dto, store, transfer }, target) => {
    const photo = await transfer.paint(2000, 1000);
    const msg = await actions.mediaMsg(photo, true);
    const { ok: isSent } = await store.perform(new actions.MsgSendAction({ target, ...msg }));
    const { uploaded } = msg.uploadList?.[0]?.compressionImage ?? {};
    const record = dto.encode(uploaded ?? dto.emptyOf(dto.FileImageSchema));
    return { isSent, record, digest: await transfer.digestOf(photo) };
  }, chat.id);

test("a picture arrives as it is and as a copy to look at, and goes up only once", async ({
  server,
  ann,
  bob,
}) => {
  const chat = await PrivateChat.of(server, ann, bob);
  const uploads = () => server.files.requests.filter(({ method }) => method === "PUT").length;

  server.interfere("fileUploadConfirm", { fail: 50000000, times: 1 }); // one of its two files
  expect(await sendPicture(ann, chat)).toMatchObject({ isSent: false });
  const { isSent, record, digest } = await sendPicture(ann, chat);
  expect(isSent).toBe(true);
  // The first try put up two files and the second only the one that wasn't confirmed: 2 + 1 = 3.
  // The third sending adds none.
  expect(uploads()).toBe(3);
  expect(await sendPicture(ann, chat)).toMatchObject({ isSent: true });
  expect(uploads()).toBe(3);

  const image = dto.decode(dto.FileImageSchema, record);
  expect(image).toMatchObject({ imageWidth: 1024n, imageOriginWidth: 2000n });
  await begin(bob);
  const received = await bob.lab(
    ({ transfer }, record) => transfer.fetchFile(record),
    dto.encode(image.imageOrigin),
  );
  expect(received.digest).toBe(digest);
});
