/*
 * Shows the extra actions of a chat as a grid split into pages that scroll sideways. The entries
 * depend on the chat: a call needs somebody to call, a meeting needs a group. The frame's width
 * sets the columns and thereby the number of pages, and scrolling sets which dot is lit. A tap
 * hands the chat's id to the entry's own function, which does the rest.
 */
import { type UIEvent, useState } from "react";
import { translate } from "~/base/text";
import { useFrameWidth } from "~/common/frame";
import { iconCamera, iconImage, iconMenuCard, iconMenuFile, iconPhoneCamera } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isChatWithMyself, isGroupChat, isPrivateChat } from "~/store/entries/chat_predicates";
import { chatDisplayName } from "~/store/entries/display_name";
import { getChat, privateChatPeerId } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { currentState } from "~/store/store";
import { meetingSheetOpen } from "~/widgets/call/meeting_sheet";
import { useCallOffer } from "~/widgets/call/useCallOffer";
import { PageDots } from "~/widgets/PageDots";
import { WaitingMark } from "~/widgets/WaitingMark";
import styles from "./ChatFooterMenuPanel.module.css";
import { cardSend } from "./card_send";
import { cameraSend, filesSend, mediaSend } from "./files_send";

/**
 * The least width of a cell in pixels; the columns share out what is left over.
 */
const CELL_WIDTH = 90;
const ROWS = 2;

interface Entry {
  readonly icon: string;
  readonly label: string;
  /** Only looks so: a tap says why. */
  readonly disabled?: boolean;
  readonly isWaiting?: boolean;
  /**
   * Given the chat at the tap, so that functions outside the component can serve as they are. The
   * result is ignored.
   */
  readonly onTap: (chatId: string) => unknown;
}

/** What else one can do in a chat than write. */
export function ChatFooterMenuPanel({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.widgets.chat_footer_menu_panel");
  const [page, setPage] = useState(0);
  // A frame 375 wide gives 4 columns, as 375 / 90 is 4.17. The lower bound of 1 matters for a
  // frame narrower than a cell: with 0 columns the page count below would be a division by 0.
  const columns = Math.max(1, Math.floor(useFrameWidth() / CELL_WIDTH));
  const callee = useStoreSelector((state) => calleeIn(state, chatId), [chatId]);
  const isGroup = useStoreSelector((state) => isGroupChat(getChat(state, chatId)), [chatId]);
  const mayNotCall = useStoreSelector((state) => state.profile.disallowRtc);
  // The hook is called for groups too, with no callee, since hooks may not depend on a condition;
  // the entry is left out further down instead.
  const { offer: call, isStarting } = useCallOffer(callee);
  // `disabled` sets just `aria-disabled`, so the button still takes the tap and `call` runs.
  const callEntry: Entry = {
    icon: iconPhoneCamera,
    label: t("menu.video_call", "视频通话"),
    disabled: mayNotCall,
    isWaiting: isStarting,
    onTap: call,
  };
  const meetingEntry: Entry = {
    icon: iconPhoneCamera,
    label: t("menu.meeting", "视频会议"),
    disabled: mayNotCall,
    onTap: meetingStart,
  };
  // Labels must differ from one another: they are the React keys of the buttons, and the first
  // label on a page is the key of that page.
  const entries: readonly Entry[] = [
    { icon: iconImage, label: t("menu.photo", "相册"), onTap: mediaSend },
    { icon: iconCamera, label: t("menu.camera", "拍摄"), onTap: cameraSend },
    ...(callee ? [callEntry] : []),
    ...(isGroup ? [meetingEntry] : []),
    { icon: iconMenuFile, label: t("menu.file", "文件"), onTap: filesSend },
    { icon: iconMenuCard, label: t("menu.card", "名片"), onTap: cardSend },
  ];
  const perPage = columns * ROWS;
  // Five entries in 2 columns and 2 rows make 4 per page, so two pages, with 4 and 1. In 4 columns
  // they fit on one page, and the dots are not shown.
  const pages = Array.from({ length: Math.ceil(entries.length / perPage) }, (_, index) =>
    entries.slice(index * perPage, (index + 1) * perPage),
  );
  // The nearest page counts as current, so the dot changes halfway: in a width of 360, a scroll of
  // 170 is still page 0 and 200 is page 1.
  const follow = ({ currentTarget: { scrollLeft, clientWidth } }: UIEvent<HTMLElement>) =>
    setPage(Math.round(scrollLeft / clientWidth));

  return (
    <>
      <div className={styles.pages} onScroll={follow}>
        {pages.map((shown) => (
          <div
            key={shown[0]?.label}
            className={styles.page}
            style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}
          >
            {shown.map(({ icon, label, disabled, isWaiting, onTap }) => (
              <button
                key={label}
                type="button"
                className={styles.entry}
                aria-disabled={disabled}
                aria-busy={isWaiting}
                onClick={() => void onTap(chatId)}
              >
                <span className={styles.icon}>
                  <LmIcon icon={icon} size={28} />
                  {isWaiting && <WaitingMark />}
                </span>
                {label}
              </button>
            ))}
          </div>
        ))}
      </div>
      {pages.length > 1 && <PageDots pageCount={pages.length} currentPage={page} />}
    </>
  );
}

/**
 * Opens the meeting sheet with a room name made from the chat's name as it is at the tap. It needs
 * nothing from the component, so the entry can name it directly.
 */
function meetingStart(chatId: string): Promise<boolean> {
  const state = currentState();
  const variables = { name: chatDisplayName(state, getChat(state, chatId)) };
  const rtcRoomName = translate(
    "pages.chat.widgets.chat_footer_menu_panel.meeting_default_name",
    "{{name}}的视频会议",
    { variables },
  );
  return meetingSheetOpen({ chatId, rtcRoomName });
}

/** Whom one can call from a chat: in a private one, unless that is with myself. */
function calleeIn(state: VamuxContext, chatId: string): string | undefined {
  const chat = getChat(state, chatId);
  // Undefined also keeps the call entry out of the menu, so this one test decides both whom to
  // call and whether to offer it.
  if (!isPrivateChat(chat) || isChatWithMyself(state, chat)) return undefined;
  return privateChatPeerId(state, chat);
}
