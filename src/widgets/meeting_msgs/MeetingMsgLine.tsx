/*
 * Shows a room message in short form, with the sender's name, a colon and the content drawn inline
 * within `maxLine` lines. The name is selected from the store while an effect asks for the sender
 * to be fetched, so the line draws again once a better name is there.
 */
import { useEffect } from "react";
import { UserFetchAction } from "~/actions/records";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { uiMsgFromRoomMsg } from "~/store/calls/room_chat";
import { userDisplayName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import type { MeetingMsg } from "~/store/records";
import { emit } from "~/store/store";
import styles from "./MeetingMsgLine.module.css";

interface MeetingMsgLineProps {
  readonly msg: MeetingMsg;
  readonly maxLine?: number;
}

/** "张三: 早", by the names that everybody knows. `--name-color` is the colour of the name. */
export function MeetingMsgLine({ msg, maxLine = 1 }: MeetingMsgLineProps) {
  const { rtcRoomSenderId: senderId } = msg;
  const name = useStoreSelector(
    (state) => userDisplayName(getUser(state, senderId), undefined, false),
    [senderId],
  );
  useEffect(() => emit(new UserFetchAction({ userIds: [senderId] })), [senderId]);
  // Unlike the options in `MeetingMsgItem`, these carry no click handler for images. The message
  // gets an empty key below, as nothing here resends it or looks it up.
  const options = new RenderOptions({ inline: true, maxLine });
  return (
    <span className={styles.line}>
      <span className={styles.name}>{name}</span>
      <span className={styles.colon}>: </span>
      <span className={styles.content}>
        <MsgRender msg={uiMsgFromRoomMsg(msg, "")} options={options} />
      </span>
    </span>
  );
}
