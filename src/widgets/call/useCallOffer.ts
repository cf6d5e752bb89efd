/*
 * Takes a call from the tap to the request that starts it. `offer` first turns away members who
 * may not call, then lets the sheet settle the type, asks for the devices that this type needs,
 * and only then performs the start action. Each step can end the call quietly, so nothing reaches
 * the server before type and permission are settled.
 */
import { RtcCallStartAction } from "~/actions/calls/call_start";
import { translate, translator } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { performAndTell } from "~/common/perform_and_tell";
import { rtcRoomIcon } from "~/common/rtc_room_icon";
import { showActionSheet } from "~/common/sheet/action_sheet";
import { useOneAtATime } from "~/common/useOneAtATime";
import * as dto from "~/dto";
import { isVideoCall } from "~/store/calls/room_kind";
import { myDisplayName, userDisplayName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import { rtcPermissionCheck, voicePermissionCheck } from "./rtc_permission";

const t = translator("pages.chat.widgets.chat_footer_menu_panel");

const { RTC_ROOM_TYPE_CAMERA: VIDEO, RTC_ROOM_TYPE_MICROPHONE: VOICE } = dto.RtcRoomType;

/** Calls someone, by video or voice as the member chooses among `types`: all that calls people does it so. */
export function useCallOffer(userId: string | undefined, types = [VIDEO, VOICE]) {
  /** Busy until the server has opened the room. */
  const { isBusy: isStarting, run } = useOneAtATime();

  const offer = async () => {
    // `isStarting` covers only the start action inside `run`, not the time in which the sheet or
    // the permission notice is open.
    if (isStarting || !userId) return;
    if (currentState().profile.disallowRtc) {
      showInfoToast(translate("common.no_permission", "无权限"));
      return;
    }
    const rtcRoomType = await showActionSheet(types.map(callEntry));
    // The order matters: a voice call must not ask for the camera, so the type has to be known
    // first. A sheet that yields no type ends it before any permission is asked.
    if (!rtcRoomType || !(await permissionCheckFor(rtcRoomType))) return;
    const start = new RtcCallStartAction({ userId, rtcRoomName: callName(userId), rtcRoomType });
    await run(() => performAndTell(start));
  };
  return { offer, isStarting };
}

const callEntry = (rtcRoomType: dto.RtcRoomType) => ({
  icon: rtcRoomIcon({ rtcRoomType }),
  label: isVideoCall({ rtcRoomType })
    ? t("call.camera", "视频电话")
    : t("call.microphone", "语音电话"),
  // What `onTap` returns is what the sheet resolves to in `offer`.
  onTap: () => rtcRoomType,
});

/**
 * Video needs camera and microphone, voice the microphone alone.
 */
const permissionCheckFor = (rtcRoomType: dto.RtcRoomType) =>
  isVideoCall({ rtcRoomType }) ? rtcPermissionCheck() : voicePermissionCheck();

/** How the call goes by for both, so without what I call the other one. */
function callName(userId: string): string {
  const state = currentState();
  const calledName = userDisplayName(getUser(state, userId), undefined, false);
  const variables = { name1: myDisplayName(state), name2: calledName };
  return t("call_rtc_room_name", "{{name1}}和{{name2}}的通话", { variables });
}
