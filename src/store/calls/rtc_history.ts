/** My past calls and meetings, read off what my inbox says of them. */
import * as dto from "~/dto";

export interface RtcHistoryItem {
  /** Of the message that tells of it. */
  readonly msgId: string;
  readonly rtcRoomId: string;
  /** The room as it was then. */
  readonly rtcRoomBase: dto.RtcRoomBase;
  /** Why I wasn't there. */
  readonly absence?: "missed" | "rejected";
}

type RoomTold = Pick<RtcHistoryItem, "rtcRoomId" | "rtcRoomBase">;

interface RtcHistory {
  readonly items: readonly RtcHistoryItem[];
  /** Until then nobody can say whether I miss a call that rings now. */
  readonly ringsUntil?: number;
}

/** `msgs` are in the order of the inbox, the latest first. */
export function rtcHistoryItemsBuild(msgs: readonly dto.Msg[], nowMs: number): RtcHistory {
  const items: RtcHistoryItem[] = [];
  /** What became of invitations in the end. */
  const endings = new Map<string, "cancelled" | "answered">();
  const end = (invitationMsgId: string, ending: "cancelled" | "answered") =>
    endings.has(invitationMsgId) || endings.set(invitationMsgId, ending);
  let ringsUntil: number | undefined;

  for (const msg of msgs) {
    const add = (room: RoomTold, absence?: RtcHistoryItem["absence"]) => {
      const { rtcRoomId, rtcRoomBase } = room;
      if (rtcRoomId) items.push({ msgId: msg.msgId, rtcRoomId, rtcRoomBase, absence });
    };
    const body = dto.msgBodyOf(msg);
    switch (body?.case) {
      case "rtcRoomCreateNotify":
        add(body.value);
        break;
      case "rtcRoomJoinConfirm":
        add(body.value, body.value.isAccepted ? undefined : "rejected");
        end(body.value.invitationMsgId, "answered");
        break;
      case "rtcRoomInvitationCancel":
        end(body.value.invitationMsgId, "cancelled");
        break;
      case "rtcRoomInvitation": {
        const ending = endings.get(msg.msgId);
        const expiresAt = Number(body.value.invitationExpiresAt);
        if (ending === "answered") break;
        if (ending === "cancelled" || expiresAt <= nowMs) add(body.value, "missed");
        else ringsUntil = Math.min(expiresAt, ringsUntil ?? expiresAt);
      }
    }
  }
  return { items, ringsUntil };
}
