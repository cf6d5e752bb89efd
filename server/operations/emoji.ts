/*
 * Serves the shared emojis and stickers from the world's maps, and keeps each member's recently
 * used emojis and sticker groups. A member's record is replaced by one with a new version when it
 * changes. Both ways to edit the sticker groups end in changeStickers, which also notifies the
 * member.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import type { Member } from "../world/member";
import { checkVersion } from "../world/version";
import type { World } from "../world/world";

export const emojiOperations = {
  emojiInitListGet: ({ world }) => ({ emojiList: [...world.emojis.values()] }),

  // Unknown ids add nothing to the result, so the answer can be shorter than the list asked for.
  emojiGet: ({ world }, { emojiIdList }) => ({
    emojiList: emojiIdList.flatMap((id) => world.emojis.get(id) ?? []),
  }),

  userEmojiInfoGet: ({ me }) => ({ userEmojiInfo: me.emojis }),

  userEmojiUse({ world, me }, { emojiId }) {
    // Taking the id out before putting it in front keeps it unique: using c in [a, b, c] gives [c,
    // a, b]. Beyond 20 entries the oldest falls off.
    const others = me.emojis.emojiRecentUsedIdList.filter((id) => id !== emojiId);
    me.emojis = dto.change(me.emojis, {
      userEmojiInfoVersion: world.newVersion(),
      emojiRecentUsedIdList: [emojiId, ...others].slice(0, 20),
    });
    return {};
  },

  stickerGet: ({ world }, { stickerIdList }) => ({
    stickerList: stickerIdList.flatMap((id) => world.stickers.get(id) ?? []),
  }),

  stickerCreate({ world, me }, { stickerName, stickerNameI18n, stickerImage }) {
    const sticker = dto.make(dto.StickerSchema, {
      stickerId: world.newId(),
      stickerName,
      stickerNameI18n,
      stickerImage,
      userId: me.id,
    });
    world.stickers.set(sticker.stickerId, sticker);
    return { sticker };
  },

  /** Who has none yet gets an empty collection. */
  userStickerInfoGet({ me }, request) {
    // Without a version in the request this is false, which equals no version, so the whole
    // collection is sent. A matching version gets undefined instead.
    const held = dto.isSet(request, "userStickerInfoVersion") && request.userStickerInfoVersion;
    const isNews = me.stickers.userStickerInfoVersion !== held;
    return { userStickerInfo: isNews ? me.stickers : undefined };
  },

  userStickerInfoUpdate({ world, me }, { userStickerInfo }) {
    // The request replaces all groups at once, so the version it was based on is compared with the
    // current one before anything is overwritten.
    checkVersion(userStickerInfo.userStickerInfoVersion, me.stickers.userStickerInfoVersion);
    return changeStickers(world, me, userStickerInfo.stickerGroupList);
  },

  userStickerInfoAdd({ world, me }, { stickerId, stickerGroupId }) {
    const groups = me.stickers.stickerGroupList;
    const known = groups.find((group) => group.stickerGroupId === stickerGroupId);
    const group = known ?? dto.make(dto.UserStickerInfo_GroupSchema, { stickerGroupId });
    // A sticker that is already in the group moves to the front instead of appearing twice.
    const others = group.stickerIdList.filter((id) => id !== stickerId);
    const grown = dto.change(group, { stickerIdList: [stickerId, ...others] });
    // A known group is swapped in place, which keeps the order of the groups; a new one goes to
    // the end.
    const list = known
      ? groups.map((other) => (other === known ? grown : other))
      : [...groups, grown];
    return changeStickers(world, me, list);
  },
} satisfies Operations;

function changeStickers(
  world: World,
  me: Member,
  stickerGroupList: readonly dto.UserStickerInfo_Group[],
) {
  // The same version goes into the record, the notice and the answer, so a client can compare what
  // it holds with any of them.
  const userStickerInfoVersion = world.newVersion();
  me.stickers = dto.make(dto.UserStickerInfoSchema, {
    userStickerInfoVersion,
    stickerGroupList: [...stickerGroupList],
  });
  const value = { userStickerInfoVersion };
  world.notify([me], { case: "userStickerInfoUpdateNotify", value });
  return value;
}
