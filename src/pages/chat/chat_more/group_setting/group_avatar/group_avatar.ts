import { UpdateGroupAvatarAction } from "~/actions/chat_list/chat_update";
import { UserFetchAction } from "~/actions/records";
import { delayMs } from "~/base/delay";
import { translator } from "~/base/text";
import { hideLoading, showErrorToast, showLoading, showSuccessToast } from "~/base/toast";
import * as dto from "~/dto";
import { getChat, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { currentState, perform } from "~/store/store";
import { imageUpload, madePicture } from "~/transfer";
import { membersAvatar, textAvatar } from "./avatar_draw";

const t = translator("pages.chat.chat_more.group_setting.group_avatar_edit");

/** For the members' pictures, which would come however long the network is away. */
const LONGEST_WAIT_MS = 15_000;

/** What a group's picture is made of: all three kinds are kept, and one of them shows. */
export interface GroupAvatar {
  readonly type: dto.GroupAvatarType;
  /** Another one for the group's own. */
  readonly picture?: File;
  readonly memberIds: readonly string[];
  readonly text: string;
  /** "#rrggbb" */
  readonly color: string;
}

/** Also of other clients, which may put the opacity in front. */
export function avatarColorRead(color: string): string | undefined {
  const [, digits] = /^#?(?:[0-9a-f]{2})?([0-9a-f]{6})$/i.exec(color) ?? [];
  return digits && `#${digits.toLowerCase()}`;
}

/** Nothing for a group without one, whose record holds an empty one. */
export function groupPicture(state: VamuxContext, chatId: string): dto.FileImage | undefined {
  const image = getChat(state, chatId)?.chatBase?.groupBase.groupAvatar;
  return image?.image.uri ? image : undefined;
}

export function memberAvatars(state: VamuxContext, userIds: readonly string[]) {
  return userIds.map((userId) => getUser(state, userId)?.userBase?.userAvatar);
}

/** Gives whether everybody sees it now, and else tells the member. */
export async function groupAvatarSave(chatId: string, avatar: GroupAvatar): Promise<boolean> {
  showLoading(t("saving", "正在保存..."));
  const groupAvatar = await pictureUpload(chatId, avatar).catch(() => undefined);
  const request = {
    chatId,
    groupAvatar,
    groupAvatarType: avatar.type,
    groupAvatarMember: { userIdList: [...avatar.memberIds] },
    groupAvatarText: { avatarText: avatar.text, avatarColor: avatar.color },
  };
  const saved = groupAvatar && (await perform(new UpdateGroupAvatarAction({ request })));
  hideLoading();
  if (saved?.ok) showSuccessToast(t("update.success", "修改群头像成功"));
  else showErrorToast(saved?.reason ?? t("update.error", "修改群头像失败"));
  return saved?.ok ?? false;
}

/** Nothing when a part of it is missing. */
async function pictureUpload(
  chatId: string,
  { type, picture, memberIds, text, color }: GroupAvatar,
): Promise<dto.FileImage | undefined> {
  switch (type) {
    case dto.GroupAvatarType.GROUP_AVATAR_CUSTOM:
      return picture ? imageUpload(picture) : groupPicture(currentState(), chatId);
    case dto.GroupAvatarType.GROUP_AVATAR_TEXT:
      return canvasUpload(textAvatar(text, color));
    case dto.GroupAvatarType.GROUP_AVATAR_MEMBER: {
      await perform(new UserFetchAction({ userIds: memberIds }));
      const drawn = await Promise.race([
        membersAvatar(memberAvatars(currentState(), memberIds)),
        delayMs(LONGEST_WAIT_MS).then(() => undefined),
      ]);
      return drawn?.isWhole ? canvasUpload(drawn.canvas) : undefined;
    }
  }
}

async function canvasUpload(canvas: OffscreenCanvas): Promise<dto.FileImage | undefined> {
  return imageUpload(madePicture(await canvas.convertToBlob({ type: "image/png" })));
}
