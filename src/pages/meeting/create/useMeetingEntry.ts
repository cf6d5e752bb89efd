/*
 * Turns what the sheet holds, or what is typed into it, into a join or a new meeting. `enter`
 * chooses by `isJoin` and `isJoinByRoomNumber`: a typed number is looked up first, a preset room
 * is joined straight away, and otherwise a meeting is created. The chosen devices go along with
 * the join and with the creation. The whole runs through `useOneAtATime`, whose busy flag comes
 * out as `isEntering`.
 */
import type { RoomDevices } from "~/actions/calls/room_enter";
import {
  RtcRoomFindAction,
  RtcRoomJoinAction,
  RtcRoomJoinGiveUpAction,
  RtcRoomMeetingCreateAction,
} from "~/actions/calls/room_sheet";
import { plainName } from "~/base/plain_name";
import { showErrorToast, showInfoToast } from "~/base/toast";
import { whileLoading } from "~/base/while_loading";
import { performAndTell } from "~/common/perform_and_tell";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useTranslation } from "~/common/useTranslation";
import type { UiRtcRoomCreateModal } from "~/store/records";
import { currentState, emit, perform } from "~/store/store";
import { openPasswordDialog } from "~/widgets/lm_dialog/PasswordDialog";

/** The way from the sheet into the meeting. Of several taps only the first counts. */
export function useMeetingEntry(sheet: UiRtcRoomCreateModal, devices: RoomDevices) {
  const { t } = useTranslation("pages.meeting.meeting_create");
  const { isBusy: isEntering, run } = useOneAtATime();

  const join = async (rtcRoomId: string, rtcRoomPassword?: string) => {
    const action = new RtcRoomJoinAction({ ...devices, rtcRoomId, rtcRoomPassword });
    return (await performAndTell(action)).ok;
  };

  /** Whoever closes the dialog before the answer comes stays on the sheet. */
  const joinWithPassword = async (rtcRoomId: string) => {
    await openPasswordDialog({
      title: t("password.hint", "入会密码"),
      confirmLabel: t("common.join", "加入"),
      onConfirm: async (rtcRoomPassword) => {
        if (rtcRoomPassword) return whileLoading(join(rtcRoomId, rtcRoomPassword));
        showInfoToast(t("password_empty", "请输入会议密码"));
        return false;
      },
    });
    // Emitted once the dialog's promise resolves, without asking whether a join came of it.
    emit(new RtcRoomJoinGiveUpAction());
  };

  const joinByNumber = async (rtcRoomNumberId: string) => {
    if (!rtcRoomNumberId) {
      showErrorToast(t("rtc_room_number_empty", "请输入会议号"));
      return;
    }
    const found = await perform(new RtcRoomFindAction({ rtcRoomNumberId }));
    // The sheet may have been closed or replaced during the search; a late answer then neither
    // shows a toast nor joins.
    if (!isOpen(sheet)) return;
    // A missing value and an empty list both leave `room` undefined, so one toast serves the
    // failed search and the one without a hit.
    const [room] = found.value ?? [];
    // The password dialog isn't awaited, so `run` can finish while it is still open; a plain join
    // is awaited and keeps `isEntering` up.
    if (!room) showErrorToast(found.reason ?? t("get_rtc_room_info_error", "获取会议信息失败"));
    else if (room.rtcRoomBase.isRoomPasswordRequired) void joinWithPassword(room.rtcRoomId);
    else await join(room.rtcRoomId);
  };

  /** `text` is the number of the meeting, or the title of a new one. */
  const enter = async (text: string) => {
    const { chatId, rtcRoomId = "" } = sheet;
    // Spaces go wherever they stand: "123 456 789" is looked up as "123456789".
    if (sheet.isJoin && sheet.isJoinByRoomNumber) await joinByNumber(text.replaceAll(" ", ""));
    else if (sheet.isJoin) await join(rtcRoomId);
    else {
      const rtcRoomName = text.trim() || plainName(sheet.rtcRoomName ?? "");
      const meeting = { ...devices, chatId, rtcRoomName };
      await performAndTell(new RtcRoomMeetingCreateAction(meeting));
    }
  };
  return { isEntering, enter: (text: string) => run(() => enter(text)) };
}

/**
 * Compares by identity: another record with equal fields counts as a different sheet.
 */
const isOpen = (sheet: UiRtcRoomCreateModal) =>
  currentState().uiGlobal.rtcRoomCreateModal === sheet;
