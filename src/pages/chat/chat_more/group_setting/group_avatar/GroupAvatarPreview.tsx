/*
 * Shows the draft of a group's picture as its type demands. A custom picture goes to the image
 * widget, while a text or members are drawn on a canvas with the same functions that saving uses,
 * so the preview matches what is uploaded. Text is drawn during the render, members only after
 * their pictures have been awaited.
 */
import { useMemo } from "react";
import { AvatarImage } from "~/common/AvatarImage";
import { useAwaited } from "~/common/useAwaited";
import { useStoreSelector } from "~/common/useStoreSelector";
import * as dto from "~/dto";
import { localFileUrl } from "~/transfer";
import { BitmapView } from "~/widgets/image_crop/BitmapView";
import { AVATAR_SIZE, membersAvatar, textAvatar } from "./avatar_draw";
import { type GroupAvatar, groupPicture, memberAvatars } from "./group_avatar";
import styles from "./group_avatar.module.css";

interface GroupAvatarPreviewProps {
  readonly chatId: string;
  readonly avatar: GroupAvatar;
}

/** What everybody will see of a group. */
export function GroupAvatarPreview({ chatId, avatar }: GroupAvatarPreviewProps) {
  return (
    <div className={styles.preview}>
      <AvatarOfType chatId={chatId} avatar={avatar} />
    </div>
  );
}

function AvatarOfType({ chatId, avatar }: GroupAvatarPreviewProps) {
  switch (avatar.type) {
    case dto.GroupAvatarType.GROUP_AVATAR_CUSTOM:
      return <CustomAvatar chatId={chatId} picture={avatar.picture} />;
    case dto.GroupAvatarType.GROUP_AVATAR_TEXT:
      return <TextAvatar text={avatar.text} color={avatar.color} />;
    case dto.GroupAvatarType.GROUP_AVATAR_MEMBER:
      return <MembersAvatar memberIds={avatar.memberIds} />;
  }
}

/**
 * The group's own picture comes from the store and is handed over even when a chosen file gives a
 * source of its own.
 */
function CustomAvatar({ chatId, picture }: { chatId: string; picture: File | undefined }) {
  const image = useStoreSelector((state) => groupPicture(state, chatId), [chatId]);
  const src = picture && localFileUrl(picture);
  return (
    <AvatarImage whose="group" image={image} src={src} size={AVATAR_SIZE} radius={12} fit="cover" />
  );
}

function TextAvatar({ text, color }: Pick<GroupAvatar, "text" | "color">) {
  // Drawn again only when the text or the colour changes, not with every render of the page.
  const canvas = useMemo(() => textAvatar(text, color), [text, color]);
  return <BitmapView bitmap={canvas} className={styles.drawn} />;
}

function MembersAvatar({ memberIds }: Pick<GroupAvatar, "memberIds">) {
  // Records that arrive later change this selection, which starts the drawing anew.
  const members = useStoreSelector((state) => memberAvatars(state, memberIds), [memberIds]);
  const drawn = useAwaited(() => membersAvatar(members ?? []), [members]);
  // Nothing shows until the first drawing is done. A member whose picture couldn't be had appears
  // here as an icon, whereas saving refuses such a drawing.
  return drawn && <BitmapView bitmap={drawn.canvas} className={styles.drawn} />;
}
