/*
 * Picks the picture for an item: a fixed icon for departments, and for everything else the avatar
 * that itemFacts finds in the store.
 */
import { AvatarImage } from "~/common/AvatarImage";
import { iconDepartmentAvatar } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import styles from "./ItemAvatar.module.css";
import type { ChatSelectorItem } from "./item";
import { itemFacts } from "./item_facts";

interface ChatSelectorAvatarProps {
  readonly item: ChatSelectorItem;
  readonly size: number | string;
}

/** The picture of someone or something to choose. */
export function ItemAvatar({ item, size }: ChatSelectorAvatarProps) {
  const { type, id } = item;
  // Runs for departments too, though they don't use it: hooks must come before the early return.
  const image = useStoreSelector((state) => itemFacts(state, item).avatar, [type, id]);
  if (type === "DEPARTMENT") {
    return <LmIcon icon={iconDepartmentAvatar} size={size} className={styles.department} />;
  }
  // MENTION_ALL_USER lands on "user" as well, with no image from itemFacts.
  const whose = type === "GROUP" ? "group" : "user";
  return <AvatarImage whose={whose} image={image} size={size} radius={4} />;
}
