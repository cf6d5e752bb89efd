/** People, groups and pictures that put the views to the test. */
import { newClientId } from "~/base/id";
import * as dto from "~/dto";
import { emojiUpsert } from "~/store/entries/emoji_upsert";
import { UiChat } from "~/store/records";
import { updateState } from "~/store/store";
import { fileCacheInstance } from "~/transfer/file_cache";

/**
 * Long, of two scripts, and with few places to break. It has 59 UTF-16 units; a highlight
 * elsewhere in the gallery counts on that, so a new name here shifts what is marked there.
 */
export const longName = "欧阳震华 Maximiliane-Alexandra Freifrau von und zu Hohenstaufen";
const nextYear = BigInt(Date.now() + 365 * 86_400_000);

/** A picture as if it had been downloaded. */
async function picture(paint: (canvas: OffscreenCanvasRenderingContext2D) => void) {
  const canvas = new OffscreenCanvas(96, 96);
  paint(canvas.getContext("2d") as OffscreenCanvasRenderingContext2D);
  // The fresh id serves as the picture's address: the file goes into the cache under it, and the
  // message returned carries nothing but this `uri`. Without the `put`, there would be no file
  // behind it.
  const uri = newClientId();
  fileCacheInstance().put(
    uri,
    new File([await canvas.convertToBlob()], uri, { type: "image/png" }),
  );
  return dto.make(dto.FileImageSchema, { image: { uri } });
}

export const avatar = await picture((canvas) => {
  canvas.fillStyle = "#5694cb";
  canvas.fillRect(0, 0, 96, 96);
  canvas.fillStyle = "#fff";
  // An end angle of 7 is more than a full turn (about 6.28), so this is a whole circle. The next
  // one is centred on the lower edge, which leaves only its upper half visible as shoulders.
  canvas.arc(48, 38, 17, 0, 7);
  canvas.arc(48, 96, 34, 0, 7);
  canvas.fill();
});

const smile = dto.make(dto.EmojiSchema, {
  emojiId: "smile",
  emojiName: "微笑",
  emojiImage: await picture((canvas) => {
    canvas.fillStyle = "#ffc531";
    canvas.arc(48, 48, 46, 0, 7);
    canvas.fill();
    canvas.fillStyle = "#694828";
    // Starts a new path; otherwise the second fill would paint the whole face brown as well.
    canvas.beginPath();
    canvas.arc(48, 54, 24, 0, Math.PI);
    canvas.rect(30, 26, 10, 14);
    canvas.rect(56, 26, 10, 14);
    canvas.fill();
  }),
});

/** As many as a large organisation has. */
const emojis = Array.from({ length: 300 }, (_, index) =>
  index === 0 ? smile : dto.change(smile, { emojiId: `smile-${index}`, emojiName: `${index}` }),
);
export const emojiIds = emojis.map(({ emojiId }) => emojiId);

/**
 * Carries every state at once, to crowd the badges. It has no name, so whoever needs one adds it.
 */
export const busyUser = dto.make(dto.UserBaseSchema, {
  userType: dto.UserType.BOT,
  userStatus: {
    statusEmojiId: smile.emojiId,
    statusText: "在开会，晚点回复",
    statusEndAt: nextYear,
  },
  orgId: "7",
  isInactive: true,
  leaveEndAt: nextYear,
  deactivatedAt: 1n,
  resignedAt: 1n,
});

/** A group that I left and that is public. */
export const publicGroupId = "public";

export function fillStore(): void {
  const group = new UiChat({
    chatId: publicGroupId,
    chatBase: dto.make(dto.ChatBaseSchema, {
      chatType: dto.ChatType.DEPARTMENT,
      groupBase: { groupIsPublic: true },
    }),
  });
  // The emoji part is taken from `next`, not from `state`, so that the list of ids joins the
  // emojis just added.
  updateState((state) => {
    const byId = state.chat.byId.set(group.chatId, group);
    const next = emojiUpsert(state, emojis);
    const emoji = next.emoji.with({ initIdList: emojiIds });
    return next.with({ emoji, chat: state.chat.with({ byId }) });
  });
}
