/*
 * Shows an avatar and a name that open a card; the empty `userId` leaves its text without a
 * button.
 */
import { row } from "~/gallery/arrange";
import { avatar, longName } from "~/gallery/people";
import { AvatarImage } from "./AvatarImage";
import { UserCardTap } from "./UserCardTap";

export const piece = row(
  <UserCardTap userId="ann" chatId="talk">
    <AvatarImage image={avatar} size={40} radius={4} alt="张三" />
  </UserCardTap>,
  <UserCardTap userId="max">{longName}</UserCardTap>,
  <UserCardTap userId="">没有人</UserCardTap>,
);
