/** What everybody can say they are doing, in Chinese and English, with the emoji of this name. */
export const statuses = [
  {
    statusId: "meeting",
    zh: "会议中",
    en: "In a meeting",
    emoji: "酷",
    isMeetingStatusAutoOpen: true,
  },
  { statusId: "focus", zh: "专注中", en: "Focused", emoji: "无语", isMuteNotification: true },
  { statusId: "out", zh: "外出", en: "Out", emoji: "气球" },
  { statusId: "home", zh: "居家办公", en: "Working from home", emoji: "花" },
  { statusId: "leave", zh: "休假中", en: "On holiday", emoji: "太阳", isMuteNotification: true },
];
