import { EditingMsgUpdateAction } from "~/actions/messages/message_page";
import { AvatarImage } from "~/common/AvatarImage";
import { scaledSize } from "~/common/scale";
import { useUserCard } from "~/common/UserCardTap";
import { useLongPress } from "~/common/useLongPress";
import type * as dto from "~/dto";
import { emit } from "~/store/store";

interface MsgSenderAvatarProps {
  readonly chatId: string;
  readonly senderId?: string;
  readonly picture?: dto.FileImage;
  /** Nobody knows yet whether they have one. */
  readonly isAwaited: boolean;
  readonly name: string;
  /** The name stands beside the picture, which needn't say it in a copied text. */
  readonly isNameShown: boolean;
}

/** Who wrote a message. A tap opens their card, a long press mentions them in the composer. */
export function MsgSenderAvatar(props: MsgSenderAvatarProps) {
  const { chatId, senderId, picture, isAwaited, name, isNameShown } = props;
  const openCard = useUserCard(senderId, chatId);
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
      <AvatarImage
        whose="user"
        image={picture}
        isAwaited={isAwaited}
        size={scaledSize(40)}
        radius={4}
        alt={isNameShown ? undefined : name}
        label={name}
        onTap={openCard}
      />
    </span>
  );
}
