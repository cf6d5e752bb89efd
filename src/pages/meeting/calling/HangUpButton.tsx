/*
 * Offers the button that ends a call before it is answered.
 */
import { RtcRoomLeaveAction } from "~/actions/calls/room_leave";
import { iconPhoneEndFill } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { emit } from "~/store/store";
import { IconTextButton } from "~/widgets/IconTextButton";
import styles from "./HangUpButton.module.css";

/** Gives up a call that hasn't come about yet. */
export function HangUpButton() {
  const { t } = useTranslation("common");
  // Sends the leave action with end set and CANCEL as the reason, so the room is ended and not
  // merely left. The component keeps no state; what follows is up to whoever handles the action.
  const hangUp = () =>
    emit(new RtcRoomLeaveAction({ end: true, rtcRoomEndReason: dto.RtcRoomEndReason.CANCEL }));
  return (
    <IconTextButton
      className={styles.button}
      icon={iconPhoneEndFill}
      label={t("cancel", "取消")}
      onTap={hangUp}
    />
  );
}
