import { EditingMsgUpdateAction } from "~/actions/messages/message_page";
import { AvatarImage } from "~/common/AvatarImage";
import { scaledSize } from "~/common/scale";
import { useLongPress } from "~/common/useLongPress";
import type * as dto from "~/dto";
import { emit } from "~/store/store";

interface MsgSenderAvatarProps {
  readonly senderId?: string;
  readonly sender?: dto.UserBase;
  /** What the picture says, unless the name stands beside it. */
  readonly name?: string;
}

/** Who wrote a message. A long press mentions them in the composer. */
export function MsgSenderAvatar({ senderId, sender, name }: MsgSenderAvatarProps) {
  const mention = () => {
    if (!senderId) return;
    emit(
      new EditingMsgUpdateAction({
        update: (editingMsg) => editingMsg.with({ mentionUserId: senderId }),
      }),
    );
  };
  return (
    <span {...useLongPress(mention)}>
      <AvatarImage image={sender?.userAvatar} size={scaledSize(40)} radius={4} alt={name} />
    </span>
  );
}
