/**
 * The tabs of the home and of its list of chats, in the order of the screen. They stand apart from the other
 * enumerations, which the first screen does without.
 */

export enum UiCurrentTab {
  MESSAGE = "UiCurrentTab.MESSAGE",
  CONTACT = "UiCurrentTab.CONTACT",
  DRIVE = "UiCurrentTab.DRIVE",
  RTC = "UiCurrentTab.RTC",
  ME = "UiCurrentTab.ME",
}

export enum UiChatListTabType {
  message = "UiChatListTabType.message",
  later = "UiChatListTabType.later",
  minimize = "UiChatListTabType.minimize",
  group = "UiChatListTabType.group",
}
