import { optional, record } from "~/base/record";
import * as dto from "~/dto";
import type { PreparedAudio, PreparedImage, PreparedVideo } from "~/transfer/prepared";
import type { ProgressData } from "~/transfer/progress";
import type { TransferTask } from "~/transfer/task";
import type { UiMsgUploadType } from "./enums";
import { UiMsgPatch } from "./patch";

/** An attachment on its way to the server. */
export class UiMsgUpload extends record("UiMsgUpload", {
  uploadId: "",
  uploadType: optional<UiMsgUploadType>(),
  progress: optional<ProgressData>(),
  uploadController: optional<TransferTask>(),
  uri: optional<string>(),
  file: optional<File>(),
  compressionImage: optional<PreparedImage>(),
  compressionAudio: optional<PreparedAudio>(),
  compressionVideo: optional<PreparedVideo>(),
  /** The message says where the server has it. */
  isUp: false,
}) {}

/** Someone mentioned in a message, and whether they have read it. */
export class UiMentionUser extends record("UiMentionUser", { userId: "", isRead: false }) {}

export class UiMsg extends record("UiMsg", {
  /** While a message is being sent, its client id. */
  msgId: "",
  msgBase: optional<dto.MsgBase>(),
  msgContent: optional<dto.MsgContent>(),
  msgPropReply: optional<dto.MsgPropReply>(),
  msgPropPin: optional<dto.MsgPropPin>(),
  msgPropRead: optional<dto.MsgPropRead>(),
  msgPropReaction: optional<dto.MsgPropReaction>(),
  msgPropVote: optional<dto.MsgPropVote>(),
  /** Its place in the order of its chat. */
  chatSeqIdClient: optional<bigint>(),
  uploadList: optional<readonly UiMsgUpload[]>(),
  mentionUserList: optional<readonly UiMentionUser[]>(),
}) {
  static fromMsg(msg: dto.Msg): UiMsg {
    return new UiMsg({ msgId: msg.msgId, ...UiMsgPatch.fromMsg(msg) });
  }

  /** What the server knows of it. */
  toMsg(): dto.Msg {
    return dto.make(dto.MsgSchema, this);
  }
}
