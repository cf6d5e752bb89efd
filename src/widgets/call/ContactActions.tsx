/*
 * Draws up to three buttons, which open the chat with a user or offer a voice or video call. They
 * share one helper that puts an error toast in the place of the real deed where reaching the user
 * isn't allowed. Writing and the two kinds of call each keep a busy state of their own, so one
 * that waits doesn't show the others as waiting.
 */
import { GoToChatAction } from "~/actions/messages/go_to_chat";
import { showErrorToast } from "~/base/toast";
import { iconMessageNative, iconPhone, iconPhoneCamera } from "~/common/icons";
import { useOneAtATime } from "~/common/useOneAtATime";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { perform } from "~/store/store";
import { IconTextButton } from "~/widgets/IconTextButton";
import styles from "./ContactActions.module.css";
import { useCallOffer } from "./useCallOffer";

/**
 * With one type in each list, the sheet that `useCallOffer` opens gets a single entry.
 */
const voice = [dto.RtcRoomType.RTC_ROOM_TYPE_MICROPHONE];
const video = [dto.RtcRoomType.RTC_ROOM_TYPE_CAMERA];

interface ContactActionsProps {
  readonly userId: string;
  /** Where I may neither write to them nor call them, a tap says so. */
  readonly isAllowed?: boolean;
}

/** The ways to reach someone. To myself I can only write. */
export function ContactActions({ userId, isAllowed = true }: ContactActionsProps) {
  const { t } = useTranslation("pages.user_card.widgets.user_card_body");
  const isMe = useStoreSelector((state) => userId === state.profile.userId, [userId]);
  const { isBusy: isOpening, run } = useOneAtATime();
  // Both hooks run for myself too, though the call buttons are left out then: React needs the same
  // hooks in the same order on each render.
  const voiceCall = useCallOffer(userId, voice);
  const videoCall = useCallOffer(userId, video);

  const write = async () => {
    if (!userId) return;
    // Two who have never talked wait for the server.
    await run(async () => {
      const { reason } = await perform(new GoToChatAction({ userId, moveToTop: true }));
      // A failure comes back as a reason here; without one there is nothing to tell.
      if (reason) showErrorToast(reason);
    });
  };
  const button = (icon: string, label: string, reach: () => Promise<void>, isWaiting: boolean) => (
    <IconTextButton
      icon={icon}
      label={label}
      isWaiting={isWaiting}
      onTap={
        isAllowed ? () => void reach() : () => showErrorToast(t("common.no_permission", "无权限"))
      }
      className={styles.action}
    />
  );
  return (
    <div className={styles.actions}>
      {button(iconMessageNative, t("message", "发消息"), write, isOpening)}
      {!isMe && (
        <>
          {button(iconPhone, t("voice_call", "语音"), voiceCall.offer, voiceCall.isStarting)}
          {button(iconPhoneCamera, t("video_call", "视频"), videoCall.offer, videoCall.isStarting)}
        </>
      )}
    </div>
  );
}
