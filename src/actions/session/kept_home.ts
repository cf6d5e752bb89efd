/** Keeps on this device how my home looks, for the next start. No view asks for it. */
import { type KeptChat, type KeptPicture, keptHomeWrite, keptPicture } from "~/api/kept_home";
import { logError } from "~/base/log";
import type * as dto from "~/dto";
import { chatRowFacts } from "~/store/chat_list/chat_row_facts";
import { unreadOfBar } from "~/store/chat_list/unread_of_bar";
import { chatAvatar } from "~/store/entries/display_name";
import { getChat } from "~/store/entries/lookup";
import { devicesToTell } from "~/store/me/devices_to_tell";
import { getSettings } from "~/store/me/settings";
import type { VamuxContext } from "~/store/records";
import { UiChatListTabType } from "~/store/records/tabs";
import { onStoreReset } from "~/store/store";
import { sessionEffect } from "~/store/store_effect";
import { downloadToTempFile, smallPictureUrl } from "~/transfer";

/** No more than fit on a tall screen. */
const CHAT_COUNT = 14;
/** Messages come in bursts. */
const CALM_MS = 1000;
/** Sharp on the screens of phones. */
const PICTURE_WIDTH = 128;

export function homeKeep(): void {
  const session = { isOver: false, pictures: new Map<string, KeptPicture>() };
  onStoreReset(() => {
    session.isOver = true;
  });
  sessionEffect(homeShown, (home) => {
    if (!home) return;
    const timer = setTimeout(() => homeWrite(home, session), CALM_MS);
    return () => clearTimeout(timer);
  });
}

interface Session {
  readonly isOver: boolean;
  /** The pictures made so far, by the address of their files. */
  readonly pictures: Map<string, KeptPicture>;
}

/** `undefined` until the chats are there. */
function homeShown(state: VamuxContext) {
  const { profile, uiMessagePage } = state;
  if (!uiMessagePage.chatListLoaded) return undefined;
  const listed = uiMessagePage.tabs.get(UiChatListTabType.message)?.chatList?.take(CHAT_COUNT);
  return {
    userId: profile.userId,
    twelveHour: !getSettings(state).enableTime24hFormat,
    unread: unreadOfBar(state),
    deviceCount: devicesToTell(state) ?? 0,
    chats: (listed?.toArray() ?? []).map(({ chatId }) => ({
      ...chatRowFacts(state, chatId),
      chatId,
      avatar: chatAvatar(state, getChat(state, chatId))?.image,
    })),
  };
}

type HomeShown = NonNullable<ReturnType<typeof homeShown>>;

async function homeWrite(home: HomeShown, session: Session): Promise<void> {
  const chats = await Promise.all(
    home.chats.map(async ({ avatar, ...chat }): Promise<KeptChat> => {
      return { ...chat, picture: avatar && (await pictureOf(avatar, session)) };
    }),
  );
  // Who has signed out leaves nothing behind.
  if (!session.isOver) await keptHomeWrite({ ...home, chats });
}

async function pictureOf(
  avatar: dto.File,
  { pictures }: Session,
): Promise<KeptPicture | undefined> {
  const known = keptPicture(avatar.uri) ?? pictures.get(avatar.uri);
  if (known) return known;
  const local = await downloadToTempFile(avatar);
  if (!local) return undefined;
  try {
    const picture = { uri: avatar.uri, url: await smallPictureUrl(local.file, PICTURE_WIDTH) };
    pictures.set(avatar.uri, picture);
    return picture;
  } catch (error) {
    logError(`picture ${avatar.uri} can't be made smaller`, error);
    return undefined;
  }
}
