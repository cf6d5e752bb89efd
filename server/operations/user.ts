/*
 * Answers what members ask about themselves and others, and changes their own profile, settings
 * and notes on friends. What the caller sees of a user comes from userSeenBy, which takes the
 * viewer as its second argument. Changes are guarded by versions: the client sends the version it
 * read, checkVersion compares it with the current one, and the new one from world.newVersion()
 * goes back in the answer.
 */
import { grouped } from "~/base/grouped";
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { pickFields } from "../pick_fields";
import { Refusal } from "../refusal";
import { userSeenBy } from "../world/member";
import { addShare, shareOf } from "../world/shares";
import { checkVersion } from "../world/version";
import { secretOf } from "./account";
import { deviceRecord } from "./device";

export const userOperations = {
  userGet({ world, me }, { itemList }) {
    // A user may be asked for more than once, for different chats. The pairs (u1, [a]) and (u1,
    // [b]) become one entry for u1 with [[a], [b]], which flat() below turns into [a, b].
    const wanted = grouped(itemList.map(({ userId, chatIdList }) => [userId, chatIdList]));
    const userList = [...wanted].flatMap(([id, chatIds]) => {
      const user = world.members.get(id);
      // Unknown ids are left out, so the answer can be shorter than the request and must be
      // matched by id, not by position.
      return user ? [userSeenBy(user, me, chatIds.flat())] : [];
    });
    return { userList };
  },

  userProfileGet({ me, login }) {
    return {
      user: userSeenBy(me, me),
      userSetting: me.setting,
      userSecret: secretOf(me),
      isAdmin: false,
      userDevice: deviceRecord(login.device),
      disallowDrive: me.disallowDrive,
      disallowRtc: me.disallowRtc,
    };
  },

  userUpdate({ world, me }, request) {
    const { userBase, userInfo, userSetting } = request;
    const sends = {
      base: dto.isSet(request, "userBase"),
      info: dto.isSet(request, "userInfo"),
      setting: dto.isSet(request, "userSetting"),
    };
    // All or nothing: a refused request leaves no half of it behind.
    if (sends.base) checkVersion(userBase.userBaseVersion, me.base.userBaseVersion);
    if (sends.info) checkVersion(userInfo.userInfoVersion, me.info.userInfoVersion);
    if (sends.setting) checkVersion(userSetting.userSettingVersion, me.setting.userSettingVersion);

    if (sends.base) {
      // Name, organisation and department are the administrator's.
      me.base = dto.change(me.base, {
        ...pickFields(userBase, "userAvatar", "userStatus", "userIntro"),
        userBaseVersion: world.newVersion(),
      });
    }
    if (sends.info) {
      // Unlike the base, info and settings are replaced whole by what the client sent; only the
      // version is the server's.
      me.info = dto.change(userInfo, { userInfoVersion: world.newVersion() });
    }
    if (sends.setting) {
      me.setting = dto.change(userSetting, { userSettingVersion: world.newVersion() });
    }
    const value = { user: userSeenBy(me, me), userSetting: me.setting };
    world.notify([me], { case: "userUpdateNotify", value });
    return {
      userBaseVersion: me.base.userBaseVersion,
      userInfoVersion: me.info.userInfoVersion,
      userSettingVersion: me.setting.userSettingVersion,
    };
  },

  friendUpdate({ world, me }, request) {
    const { userId, friendBase, friendInfo } = request;
    const friend = world.member(userId);
    const notes = me.notes.get(userId);
    // Without a note so far, an empty one stands in, and the client's version is compared with the
    // version in that.
    const base = notes?.base ?? dto.emptyOf(dto.FriendBaseSchema);
    const info = notes?.info ?? dto.emptyOf(dto.FriendInfoSchema);
    const changed = { base, info };
    if (dto.isSet(request, "friendBase")) {
      checkVersion(friendBase.friendBaseVersion, base.friendBaseVersion);
      changed.base = dto.change(friendBase, { friendBaseVersion: world.newVersion() });
    }
    if (dto.isSet(request, "friendInfo")) {
      checkVersion(friendInfo.friendInfoVersion, info.friendInfoVersion);
      changed.info = dto.change(friendInfo, { friendInfoVersion: world.newVersion() });
    }
    // Stored only now, after both version checks: if the second one refuses, the new base is
    // dropped with it and the old note stays.
    me.notes.set(friend.id, changed);
    return {
      friendBaseVersion: changed.base.friendBaseVersion,
      friendInfoVersion: changed.info.friendInfoVersion,
    };
  },

  userShareLinkGet({ world, me }, { expiresAt }) {
    const { session, link, qr } = addShare(world, { what: me, sharedBy: me, expiresAt });
    return { userShareSession: session, userShareLink: link, userShareLinkQr: qr, expiresAt };
  },

  userGetByShareSession({ world, me }, { userShareSession }) {
    const { what } = shareOf(world, userShareSession);
    // Things other than members can be shared by the same means. Only a member has an account, so
    // a session of another kind is refused here.
    if (!("account" in what)) throw new Refusal("分享已过期");
    return { user: userSeenBy(what, me) };
  },

  userStatusDefaultListGet: ({ world }) => ({ itemList: world.defaultStatuses }),
} satisfies Operations;
