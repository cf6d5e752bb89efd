/*
 * Draws two buttons that address the microphones of the whole room: one mutes, the other asks
 * people to unmute. Both confirm first and then send the same action, with `isMute` telling them
 * apart; the loading sign covers the request but not the confirmation.
 */
import { RtcRoomMemberShareInviteAction } from "~/actions/calls/room_members";
import { whileLoading } from "~/base/while_loading";
import { performAndTell } from "~/common/perform_and_tell";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import styles from "./MicrophoneBar.module.css";

const type = dto.RtcRoomShareType.RTC_ROOM_SHARE_MICROPHONE;

/** What a host does about everybody's microphone at once. */
export function MicrophoneBar() {
  const { t } = useTranslation("meeting.pages.MeetingPage.MeetingSidebar.SidebarMemberList");
  const muteAll = async () => {
    const title = t("mute_all", "全员静音");
    const content = t("mute_all_confirm", "确定要全员静音吗？");
    if (!(await showConfirmDialog({ title, content }))) return;
    // Carries no `rtcRoomMemberId`, unlike the requests in `host_controls`, which are meant for
    // one member.
    const asked = new RtcRoomMemberShareInviteAction({ type, isMute: true });
    // Muting passes a text for failure alone, while the request below also has one for success,
    // because people have yet to act on it.
    const failed = t("mute_all_invitation_send.failed", "全员静音失败");
    await whileLoading(performAndTell(asked, { failed }));
  };
  const requestAll = async () => {
    const title = t("unmute_all", "请求全员开麦");
    const content = t("unmute_all_confirm", "确定要请求全员开麦吗？");
    if (!(await showConfirmDialog({ title, content }))) return;
    const asked = new RtcRoomMemberShareInviteAction({ type, isMute: false });
    const done = t("request_send.success", "请求已发送");
    const failed = t("request_send.failed", "请求发送失败");
    await whileLoading(performAndTell(asked, { done, failed }));
  };
  return (
    <div className={styles.bar}>
      <button type="button" className={styles.button} onClick={muteAll}>
        {t("mute_all", "全员静音")}
      </button>
      <button type="button" className={styles.button} onClick={requestAll}>
        {t("unmute_all", "请求全员开麦")}
      </button>
    </div>
  );
}
