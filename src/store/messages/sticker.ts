/** My collection of stickers. Each is in one or more groups, of which the favourites come first. */
import * as dto from "~/dto";
import { getSticker } from "~/store/entries/lookup";
import { isMsgDeleted, isMsgLocalOnly, isMsgRecalled } from "~/store/entries/msg_predicates";
import type { UiMsg, VamuxContext } from "~/store/records";

/** Its group has neither name nor picture. */
export const favoriteGroupId = "favorite";

export function getStickerGroup({ profile }: VamuxContext, stickerGroupId: string) {
  return profile.userStickerInfo?.stickerGroupList.find(
    (group) => group.stickerGroupId === stickerGroupId,
  );
}

/** Takes over my collection. What I have changed since stays. */
export function stickerInfoTake(
  state: VamuxContext,
  userStickerInfo: dto.UserStickerInfo,
): VamuxContext {
  const { userStickerInfoVersion = 0n } = state.profile.userStickerInfo ?? {};
  if (userStickerInfo.userStickerInfoVersion < userStickerInfoVersion) return state;
  return state.with({ profile: state.profile.with({ userStickerInfo }) });
}

/** Whether a message shows a picture that isn't among my favourites yet. */
export function canAddSticker(state: VamuxContext, msg: UiMsg | undefined): boolean {
  const isThere = msg && !isMsgLocalOnly(msg) && !isMsgRecalled(msg) && !isMsgDeleted(msg);
  const favorites = getStickerGroup(state, favoriteGroupId);
  if (!isThere || !favorites) return false;
  const body = dto.msgBodyOf(msg);
  if (body?.case === "sticker") return !held(state, favorites).has(body.value.sticker.stickerId);
  return body?.case === "image" && !held(state, favorites).has(body.value.image.image.uri);
}

type Group = dto.UserStickerInfo_Group;

let known: { group: Group; stickers: unknown; held: ReadonlySet<string | undefined> } | undefined;

/** The ids of a group's stickers, and the addresses of their pictures. Every row of a chat may ask. */
function held(state: VamuxContext, group: Group): ReadonlySet<string | undefined> {
  const stickers = state.sticker.byId;
  if (known?.group !== group || known.stickers !== stickers) {
    const uris = group.stickerIdList.map((id) => getSticker(state, id)?.stickerImage.image.uri);
    known = { group, stickers, held: new Set([...group.stickerIdList, ...uris]) };
  }
  return known.held;
}
