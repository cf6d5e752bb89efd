import * as dto from "~/dto";
import { singleUpload } from "~/store/messages/msg_upload";
import { UiMsg } from "~/store/records";
import { UiMsgUploadType } from "~/store/records/enums";
import { imageCompress } from "~/transfer";

/** A picked picture as a message that can be looked at before it is sent. Nothing when it can't be. */
export async function imageMsgPrepare(file: File, needOrigin = true): Promise<UiMsg | undefined> {
  const compressionImage = await imageCompress(file, { needOrigin });
  if (!compressionImage) return undefined;
  const upload = singleUpload(UiMsgUploadType.IMAGE, file, { compressionImage });
  const msgBase = dto.make(dto.MsgBaseSchema, { msgType: dto.MsgType.IMAGE });
  return new UiMsg({ msgBase, uploadList: [upload] });
}
