/**
 * How the home looked last, for the next start: the latest chats stand there before the server has
 * answered. Who has the app's code can read this off the device, so no message is among it.
 *
 * The first screen needs it: keep the protocol's schema out of here.
 */
import { version } from "../../package.json";
import { deviceStorage } from "./secure_storage";

/** What a row of the chat list tells at first sight. */
export interface ChatRowFacts {
  readonly name: string;
  /** When the latest message was sent, in milliseconds; 0 when there is none. */
  readonly sentAt: number;
  readonly unreadCount: number;
  /** Muted or folded: what is new there is told in grey. */
  readonly isQuiet: boolean;
  /** A dot tells that something is new, not how much. */
  readonly showsDot: boolean;
  readonly isMuted: boolean;
  readonly isPinned: boolean;
  readonly isDealLater: boolean;
}

export interface KeptPicture {
  /** The address of the file from which it was made. */
  readonly uri: string;
  readonly url: string;
}

export interface KeptChat extends ChatRowFacts {
  readonly chatId: string;
  readonly picture?: KeptPicture;
}

export interface KeptHome {
  readonly userId: string;
  readonly twelveHour: boolean;
  /** The number on the message tab. */
  readonly unread: { readonly count: number; readonly muted: boolean };
  /** On how many devices I was signed in; 0 when it was only this one. */
  readonly deviceCount: number;
  readonly chats: readonly KeptChat[];
}

const entryName = "lm.home";
const pictures = new Map<string, KeptPicture>();
let home: KeptHome | undefined;

/** Nothing when it belongs to someone else, or was written by another version of the app. */
export async function keptHomeRead(userId: string): Promise<KeptHome | undefined> {
  const stored = (await deviceStorage.read(entryName)) as { home: KeptHome; version: string };
  if (stored?.version !== version || stored.home.userId !== userId) return undefined;
  home = stored.home;
  for (const { picture } of home.chats) if (picture) pictures.set(picture.uri, picture);
  return home;
}

/** What was read at the start. */
export function keptHome(): KeptHome | undefined {
  return home;
}

/** A small copy of a file's picture that was here when the app started. */
export function keptPicture(uri: string | undefined): KeptPicture | undefined {
  return pictures.get(uri ?? "");
}

export function keptHomeWrite(home: KeptHome): Promise<boolean> {
  return deviceStorage.write(entryName, { home, version });
}

export function keptHomeForget(): Promise<boolean> {
  home = undefined;
  pictures.clear();
  return deviceStorage.remove(entryName);
}
