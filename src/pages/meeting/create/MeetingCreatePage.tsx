/*
 * Draws the form for starting or joining a meeting: a heading, the camera preview, the device
 * buttons and the button that submits. The sheet decides whether the heading is a fixed name, a
 * field for a number or a field for a title. What is typed is kept here, while useSheetDevices
 * supplies the preview, the button faces and the chosen devices. Those go on to useMeetingEntry,
 * whose enter gets the text on submit.
 */
import { type SyntheticEvent, useState } from "react";
import { RtcRoomCreateModalCloseAction } from "~/actions/calls/room_sheet";
import { meetingNumberText } from "~/base/meeting_number";
import { plainName } from "~/base/plain_name";
import { iconClose, iconVideoCameraFillDisable } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import {
  MeetingCameraButtonFace,
  MeetingMicrophoneButtonFace,
  MeetingSpeakerButtonFace,
} from "~/pages/meeting/common/device_buttons";
import { TrackVideo } from "~/pages/meeting/common/TrackVideo";
import type { UiRtcRoomCreateModal } from "~/store/records";
import { emit } from "~/store/store";
import { TextField } from "~/widgets/field/TextField";
import { LoadingButton } from "~/widgets/LoadingButton";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./MeetingCreatePage.module.css";
import { useMeetingEntry } from "./useMeetingEntry";
import { useSheetDevices } from "./useSheetDevices";

/**
 * Digits typed or pasted beyond this many are cut off.
 */
const NUMBER_DIGITS = 9;

/** Starts a meeting, or joins one that is known or has a number. Here one sees oneself before the others do. */
export function MeetingCreatePage({ sheet }: { sheet: UiRtcRoomCreateModal }) {
  const { t } = useTranslation("pages.meeting.meeting_create");
  const { isJoin, isJoinByRoomNumber, rtcRoomNumberId = "" } = sheet;
  const roomName = plainName(sheet.rtcRoomName ?? "");
  // One text serves both the number and the title field. The sheet's number is read only on the
  // first render, so a later change of the sheet doesn't overwrite what was typed.
  const [text, setText] = useState(numberTyped(rtcRoomNumberId));
  const { chosen, preview, ...faces } = useSheetDevices(sheet);
  const { isEntering, enter } = useMeetingEntry(sheet, chosen);
  const label = isJoin ? t("join_meeting", "加入会议") : t("start_meeting", "开始会议");
  const submit = (event: SyntheticEvent) => {
    // Otherwise the browser would submit the form itself and load the page anew.
    event.preventDefault();
    void enter(text);
  };
  // Called as a function and not used as a component: a component defined in here would be a new
  // type on each render, and React would mount the field again and drop its focus with every key.
  const heading = () => {
    if (isJoin && !isJoinByRoomNumber) return <h1 className={styles.name}>{roomName}</h1>;
    if (isJoin) {
      return (
        <TextField
          autoFocus={!text}
          inputMode="numeric"
          autoComplete="off"
          placeholder={t("title_placeholder.meeting_number_id", "请输入会议号")}
          value={text}
          onChanged={(typed) => setText(numberTyped(typed))}
        />
      );
    }
    // The sheet's name is only the placeholder and never gets into text. If nothing is typed,
    // enter isn't told that name through its argument. Unlike the number, a title is taken as
    // typed.
    return (
      <TextField
        autoComplete="off"
        placeholder={t("title_placeholder", "会议标题：{{placeholder}}", {
          variables: { placeholder: roomName },
        })}
        value={text}
        onChanged={setText}
      />
    );
  };
  return (
    <PageNavBar
      background="var(--lm-color-bg-1)"
      showBottomBorder={false}
      safeArea
      backButton={{
        icon: iconClose,
        label: t("common.close", "关闭"),
        onTap: () => emit(new RtcRoomCreateModalCloseAction()),
      }}
    >
      <form className={styles.sheet} aria-label={label} onSubmit={submit}>
        <div className={styles.heading}>{heading()}</div>
        <div className={styles.preview}>
          {preview ? (
            <TrackVideo track={preview} isMine />
          ) : (
            <LmIcon icon={iconVideoCameraFillDisable} size={scaledFontSize(32)} />
          )}
        </div>
        <div className={styles.devices}>
          <MeetingMicrophoneButtonFace {...faces.microphoneFace} />
          <MeetingCameraButtonFace {...faces.cameraFace} />
          <MeetingSpeakerButtonFace {...faces.speakerFace} />
        </div>
        <div className={styles.main}>
          <LoadingButton label={label} busy={isEntering} />
        </div>
      </form>
    </PageNavBar>
  );
}

/** In groups of three, as it is read out; what else was typed falls away. */
function numberTyped(text: string): string {
  // The separators of an earlier grouping fall away with the other non-digits, so the shown text
  // can pass through here again at each key. Cleaning has to come before cutting, or separators
  // would use up some of the nine places: "12a34" is 1234 before it is grouped.
  return meetingNumberText(text.replace(/\D/g, "").slice(0, NUMBER_DIGITS));
}
