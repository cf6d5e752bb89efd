/*
 * Draws the "more" button on a member's tile and opens the member menu from it. `hasMemberMenu`
 * decides from the meeting page's state whether there is a button at all.
 */
import { IconButton } from "~/common/IconButton";
import { iconMore } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import styles from "./MemberMenuButton.module.css";
import { hasMemberMenu, memberMenuOpen } from "./member_menu";

interface MemberMenuButtonProps {
  readonly member: dto.RtcRoomMember;
  /** It lies on a moving picture. */
  readonly isOnPicture: boolean;
  /**
   * Picks a size of 28 instead of 20, before scaling.
   */
  readonly isLarge: boolean;
}

/** On someone's tile: what one can do about them, if there is anything. */
export function MemberMenuButton({ member, isOnPicture, isLarge }: MemberMenuButtonProps) {
  const { t } = useTranslation("pages.meeting.widget.content.avatar_video_view");
  // The selector closes over `member`, hence the dependency.
  const isOffered = useStoreSelector(
    ({ uiMeetingPage }) => hasMemberMenu(uiMeetingPage, member),
    [member],
  );
  // Stands after the hooks, so that their order is the same in every render.
  if (!isOffered) return null;
  return (
    <IconButton
      className={isOnPicture ? styles.onPicture : styles.button}
      icon={iconMore}
      size={scaledFontSize(isLarge ? 28 : 20)}
      label={t("common.more", "更多")}
      onTap={(button) => memberMenuOpen(button, member)}
    />
  );
}
