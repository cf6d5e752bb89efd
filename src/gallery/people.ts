/** People, groups and pictures that put the views to the test. */
import * as dto from "../dto";
import { emojiUpsert } from "../store/emoji_upsert";
import { UiChat } from "../store/records";
import { updateState } from "../store/store";

export const longName = "欧阳震华 Maximiliane-Alexandra Freifrau von und zu Hohenstaufen";
const nextYear = BigInt(Date.now() + 365 * 86_400_000);

/** A picture that needs no server. */
function picture(drawing: string): dto.FileImage {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">${drawing}</svg>`;
  return dto.make(dto.FileImageSchema, {
    imageThumbBytes: new TextEncoder().encode(svg),
    imageThumbMime: "image/svg+xml",
  });
}

export const avatar = picture(
  `<rect width="24" height="24" fill="#5694cb"/><circle cx="12" cy="9.500" r="4" fill="#fff"/><path d="M4 24a8 8 0 0 1 16 0z" fill="#fff"/>`,
);

const smile = dto.make(dto.EmojiSchema, {
  emojiId: "smile",
  emojiName: "微笑",
  emojiImage: picture(
    `<circle cx="12" cy="12" r="11" fill="#ffc531"/><path d="M7 14q5 5 10 0M8 9v.1M16 9v.1" stroke="#694828" stroke-width="2" stroke-linecap="round" fill="none"/>`,
  ),
});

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
  updateState((state) => {
    const byId = state.chat.byId.set(group.chatId, group);
    return emojiUpsert(state, [smile]).with({ chat: state.chat.with({ byId }) });
  });
}
