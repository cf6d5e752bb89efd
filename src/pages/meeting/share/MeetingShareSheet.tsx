/*
 * Lists the facts of one meeting as pairs of label and value, with buttons that copy a single fact
 * or a whole invitation text. It sends nothing itself: every way out goes through `onClose`, and
 * only the last button passes true, upon which the caller goes on to the choice of chats. The
 * facts come from the `meeting` prop, while the organiser's name and picture are read from the
 * store by user id. Rows and buttons that need the number or the link are left out where these
 * don't apply.
 */
import type { ReactNode } from "react";
import { absoluteBackendUrl } from "~/api";
import { meetingNumberText } from "~/base/meeting_number";
import { plainName } from "~/base/plain_name";
import { AvatarImage } from "~/common/AvatarImage";
import { copyText } from "~/common/copy_text";
import { openUserCard } from "~/common/UserCardTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isMeeting } from "~/store/calls/room_kind";
import { myDisplayName, shownUserName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContextUiMeetingPageMeeting } from "~/store/records";
import { currentState } from "~/store/store";
import { CopyIconButton } from "~/widgets/CopyIconButton";
import { meetingInvitationText } from "./invitation_text";
import styles from "./MeetingShareSheet.module.css";

interface MeetingShareSheetProps {
  readonly meeting: VamuxContextUiMeetingPageMeeting;
  /** With true when the meeting is to be sent into chats. */
  readonly onClose: (isToBeSent?: boolean) => void;
}

/** What others need to find a meeting. */
export function MeetingShareSheet({ meeting, onClose }: MeetingShareSheetProps) {
  const { t } = useTranslation("pages.meeting.widgets.header");
  const { rtcRoomBase } = meeting;
  // `memberCountLimit` is a bigint, hence the comparison with `0n` further down. A limit of 300n
  // shows as "300", and 0n shows as unlimited.
  const { rtcRoomNumberId, rtcRoomCreateUserId, memberCountLimit } = rtcRoomBase;
  // The copy button gets this same text, so what lands on the clipboard is formatted just as it is
  // shown.
  const number = meetingNumberText(rtcRoomNumberId);
  /** A call has none. */
  const link = absoluteBackendUrl(meeting.rtcRoomJoinUrl);
  // The sheet goes first, then the card opens. `onClose` without an argument leaves the answer
  // undefined, which the caller takes as nothing to be sent.
  const openOrganiser = () => {
    onClose();
    openUserCard(rtcRoomCreateUserId);
  };
  // My name is read at the moment of the tap instead of through a subscription, as nothing on the
  // sheet shows it.
  const copyInvitation = () =>
    copyText(
      meetingInvitationText(myDisplayName(currentState()), meeting),
      t("copied", "入会信息已复制"),
    );
  return (
    <div className={styles.sheet}>
      <h2 className={styles.name}>{plainName(rtcRoomBase.rtcRoomName)}</h2>
      <dl className={styles.facts}>
        {isMeeting(rtcRoomBase) && (
          <Fact label={t("info.number_id", "会议号")}>
            <span>{number}</span>
            <CopyIconButton text={number} told={t("copied.meeting_id", "会议号已复制")} />
          </Fact>
        )}
        <Fact label={t("info.creator", "组织者")}>
          <button type="button" className={styles.organiser} onClick={openOrganiser}>
            <Organiser userId={rtcRoomCreateUserId} />
          </button>
        </Fact>
        {link && (
          <Fact label={t("info.link", "邀请链接")}>
            <span className={styles.link}>{link}</span>
            <CopyIconButton text={link} told={t("copied.link", "会议链接已复制")} />
          </Fact>
        )}
        <Fact label={t("info.max_number", "参会人数上限")}>
          {memberCountLimit > 0n ? String(memberCountLimit) : t("info.unlimited", "无限制")}
        </Fact>
      </dl>
      <div className={styles.buttons}>
        {link && (
          <button type="button" className={styles.button} onClick={copyInvitation}>
            {t("copy_info", "复制入会信息")}
          </button>
        )}
        <button type="button" className={styles.button} onClick={() => onClose(true)}>
          {t("share_to_chat", "分享至聊天")}
        </button>
      </div>
    </div>
  );
}

/**
 * HTML lets a `div` group a `dt` with its `dd` inside a `dl`, so the wrapper for styling keeps the
 * list valid.
 */
function Fact({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className={styles.fact}>
      <dt className={styles.label}>{label}</dt>
      <dd className={styles.value}>{children}</dd>
    </div>
  );
}

/**
 * A component of its own, so that a change of this user in the store renders only the organiser
 * again and not the whole sheet.
 */
function Organiser({ userId }: { userId: string }) {
  const { avatar, name } =
    useStoreSelector(
      (state) => {
        // The user may not be in the store yet. The picture is then undefined, and as long as
        // there is no name the avatar is marked as awaited.
        const user = getUser(state, userId);
        return { avatar: user?.userBase?.userAvatar, name: shownUserName(user) };
      },
      [userId],
    ) ?? {};
  return (
    <>
      <AvatarImage whose="user" image={avatar} size={24} radius={4} isAwaited={!name} />
      {name}
    </>
  );
}
