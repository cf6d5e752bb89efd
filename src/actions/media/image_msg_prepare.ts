import * as dto from "~/dto";
import { UiMsg, UiMsgUpload } from "~/store/records";
import { UiMsgUploadType } from "~/store/records/enums";
import { imageCompress, ProgressData } from "~/transfer";

/** A picked picture as a message that can be looked at before it is sent. Nothing when it can't be. */
export async function imageMsgPrepare(file: File, needOrigin = true): Promise<UiMsg | undefined> {
  const compressionImage = await imageCompress(file, { needOrigin });
  if (!compressionImage) return undefined;
  const upload = new UiMsgUpload({
    uploadId: "0",
    uploadType: UiMsgUploadType.IMAGE,
    progress: new ProgressData({ total: file.size }),
    file,
    compressionImage,
  });
  const msgBase = dto.make(dto.MsgBaseSchema, { msgType: dto.MsgType.IMAGE });
  return new UiMsg({ msgBase, uploadList: [upload] });
}
