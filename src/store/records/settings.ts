import { type ChangesOf, record } from "~/base/record";

type Hotkey = Readonly<Record<string, string>>;
const hotkey = (keys: string, macOS: string): Hotkey => ({ default: keys, macOS });

/** Much of it is read by the member's other clients only. */
export class Settings extends record("Settings", {
  /** My own messages stand on the right; otherwise all stand on the left. */
  messageAlignRight: true,
  enableTime24hFormat: true,
  fileDownloadPath: "",
  fileDownloadAskPath: false,
  mobileKeyboardSendButton: false,
  playAudioByMobileEarpiece: false,
  enableMobileLandscape: false,
  mobileFontSizeScale: 1,
  /** On which networks a viewed picture loads its original. */
  mobileAutoLoadOriginalImage: "wifi" as "all" | "wifi" | "none",
  enableNewMessageNotification: true,
  enableNewMessageNotificationAll: true,
  enableNewMessageNotificationUrgent: true,
  enableNewMessageNotificationMentionMe: true,
  enableNewMessageNotificationMentionAll: true,
  enableNewMessageNotificationPrivateChat: true,
  disableNewMessageNotificationDuringMeeting: false,
  enableNewMessageSoundNotification: true,
  enableNewMessageBannerNotification: true,
  showBannerNotificationDetail: true,
  /** How a muted chat shows that it has unread messages. */
  mutedChatUnreadBadger: "gray_number" as "gray_number" | "red_dot",
  /** The message tab shows a badge when only muted chats have unread messages. */
  showMutedChatUnreadBadgerInNavbar: true,
  showUnreadCountInTrayBar: true,
  unreadFlashingInTrayBar: true,
  showUnreadCountInDocumentTitle: true,
  hotkeySendMessage: hotkey("Enter", "Enter"),
  hotkeySearch: hotkey("Ctrl+F", "Command+F"),
  hotkeyShowApp: hotkey("Ctrl+Shift+W", "Command+Shift+W"),
  hotkeyScreenshot: hotkey("Ctrl+Shift+A", "Command+Shift+A"),
  hotkeyMeetingRecordScreen: hotkey("Alt+Shift+R", "Option+Shift+R"),
  hotkeyMeetingMuteMicrophone: hotkey("Alt+Shift+M", "Option+Shift+M"),
  hotkeyMeetingMuteCamera: hotkey("Alt+Shift+V", "Option+Shift+V"),
  meetingStartNotification: true,
  meetingAutoRecord: false,
  meetingAutoRecordCall: false,
}) {}

export type SettingsChanges = ChangesOf<Settings>;
