import { MsgBubble } from "~/common/msg_render/MsgBubble";
import type { MsgContentProps } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { isMeeting } from "~/store/calls/room_kind";
import { rtcRoomBaseOf } from "~/store/entries/lookup";
import { EndedCallText } from "./EndedCallText";
import { RtcRoomCard } from "./RtcRoomCard";
import { useRtcRoomWatch } from "./useRtcRoomWatch";

/** A meeting, or a call that still goes on. Of an ended one a line stays in the chat of the two. */
export function MsgRenderRtcRoomCard({ msg, content, options }: MsgContentProps<"rtcRoomCard">) {
  const { rtcRoomId } = content;
  const room =
    useStoreSelector((state) => rtcRoomBaseOf(state, content), [content]) ?? content.rtcRoomBase;
  useRtcRoomWatch(rtcRoomId, room);

  const isElsewhere = room.chatId !== msg.msgBase?.chatId;
  if (isMeeting(room) || isElsewhere || !room.rtcRoomEndedAt) {
    return <RtcRoomCard card={content} room={room} msg={msg} options={options} />;
  }
  return (
    <MsgBubble isMine={options.isSentByMyself}>
      <EndedCallText room={room} isMine={options.isSentByMyself} />
    </MsgBubble>
  );
}
