/*
 * Turns one script line into a message body. A line that starts with a kind in brackets goes to
 * the maker of that name in a table, and the result is completed by filledIn; other lines become
 * text, or an announcement when they start with "!". A meeting calls back into the same path for
 * each thing said in it. Makers that refer to a group find it among the sender's chats, so that
 * group's talk has to be held earlier.
 */
import * as dto from "~/dto";
import { filledIn } from "../world/filled_in";
import type { Member } from "../world/member";
import type { MsgBody } from "../world/msg";
import { addShare } from "../world/shares";
import type { World } from "../world/world";
import { pastCall, pastMeeting } from "./calls";
import { photo, video, voiceClip } from "./media";

/** A line of a talk as the message that its sender's client would send. */
export function bodyOf(
  world: World,
  sender: Member,
  line: string,
  members: readonly Member[],
): MsgBody {
  // "[图片] office" gives the kind "图片" and the rest "office". The s flag lets the rest run over
  // several lines, which files need.
  const [, kind = "", about = ""] = /^\[(.+?)\] (.*)$/s.exec(line) ?? [];
  // An unknown kind finds no maker, and the line is then sent as plain text with its brackets.
  const body = bodies[kind]?.(world, sender, about, members);
  if (body) return filledIn(world, sender, dto.make(dto.MsgContentSchema, { body }).body);

  const msgText = textOf(line.replace(/^!/, ""), members);
  return line.startsWith("!")
    ? { case: "groupAnnouncement", value: { msgText } }
    : { case: "text", value: msgText };
}

type BodyMaker = (
  world: World,
  sender: Member,
  about: string,
  members: readonly Member[],
) => MsgBody;

const { RTC_ROOM_TYPE_CAMERA, RTC_ROOM_TYPE_MICROPHONE } = dto.RtcRoomType;

const bodies: Readonly<Record<string, BodyMaker>> = {
  视频通话: (...line) => pastCall(RTC_ROOM_TYPE_CAMERA, ...line),
  语音通话: (...line) => pastCall(RTC_ROOM_TYPE_MICROPHONE, ...line),
  // Parts are split at " | ": "1800 周会 | name text" is a meeting of 1800 seconds called 周会 in
  // which one thing was said.
  视频会议(world, host, about, members) {
    const [head = "", ...lines] = about.split(" | ");
    const [, seconds, rtcRoomName = ""] = /^(\d+) (.*)$/.exec(head) ?? [];
    const said = lines.map((line) => {
      const [, name, text = ""] = /^(\S+) (.*)$/.exec(line) ?? [];
      // Words under a name that isn't among the members are given to the host.
      const speaker = members.find(({ base }) => base.userName === name) ?? host;
      return { speaker, body: bodyOf(world, speaker, text, members) };
    });
    return pastMeeting(world, {
      rtcRoomName,
      seconds: Number(seconds),
      members: [host, ...members.filter((member) => member !== host)],
      said,
    });
  },
  // Searches the whole world, so the card may show somebody who isn't in this chat.
  个人名片(world, _, name) {
    const member = [...world.members.values()].find(({ base }) => base.userName === name);
    return { case: "userCard", value: { userId: member?.id } };
  },
  // Sending the card also registers a share in the world, whose session the card carries for
  // joining.
  群名片(world, sender, groupName) {
    const chat = groupOf(sender, groupName);
    const { session } = addShare(world, { what: chat, sharedBy: sender, expiresAt: 0n });
    return { case: "groupCard", value: { chatId: chat.id, groupJoinSession: session } };
  },
  图片: (world, _, name) => ({ case: "image", value: { image: photo(world, name) } }),
  视频(world, _, about) {
    const [name = "", seconds] = about.split(" ");
    return { case: "video", value: { video: video(world, name, Number(seconds)) } };
  },
  语音: (world, _, seconds) => ({
    case: "audio",
    value: { audio: voiceClip(world, Number(seconds)) },
  }),
  文件(world, _, about) {
    // The file name ends at the first space; everything after it is the content.
    const [, name = "", content = ""] = /^(\S+) (.*)$/s.exec(about) ?? [];
    // The byte order mark in front lets spreadsheet programs recognise the text as UTF-8.
    const file = world.files.add(name, "text/csv", Buffer.from(`\ufeff${content}\n`));
    return { case: "file", value: { file } };
  },
  聊天记录(world, sender, about) {
    // The count is what follows the last space, so the group's name may contain spaces itself.
    const [, groupName = "", count] = /^(.*) (\d+)$/.exec(about) ?? [];
    // Talks are held one after the other, so the group may already contain messages later than
    // this one. Comparing with the world's clock keeps them out of the record.
    const said = groupOf(sender, groupName).msgs.filter(({ base }) => {
      return base.isCountUnread && base.msgCreatedAt <= world.nowMs();
    });
    // Takes the latest ones; the count must be at least 1, because slice(-0) would return the
    // whole list.
    const forwardMsgList = said.slice(-Number(count)).map(({ id: msgId }) => ({ msgId }));
    return { case: "mergeForward", value: { forwardMsgList } };
  },
  卡片(_world, _sender, about) {
    // The form is "template title | content | button url | button url". The title may have spaces,
    // but a button's text may not.
    const [head = "", content, ...buttons] = about.split(" | ");
    const [template, ...title] = head.split(" ");
    const buttonList = buttons.map((button) => {
      const [buttonText, url] = button.split(" ");
      return { buttonText, template: "primary", link: { url } };
    });
    const v1 = {
      header: { title: title.join(" "), template },
      body: { msgText: { content } },
      footer: { buttonList },
    };
    return { case: "card", value: { schema: "1.0", v1 } };
  },
};

/**
 * Throws when the sender isn't in such a group yet, which stops a talk that comes too early in the
 * list from going unnoticed.
 */
function groupOf({ chats }: Member, groupName: string) {
  const mine = [...chats.values()].find(({ chat }) => chat.base.groupBase.groupName === groupName);
  if (!mine) throw new Error(`${groupName} has not been told of yet`);
  return mine.chat;
}

/** "@李四" mentions him. */
function textOf(text: string, members: readonly Member[]) {
  // Only members of the talk can be mentioned; any other name after an "@" stays plain text. For a
  // member with id 7, the name becomes "{{mention:7}}" in the content, and the list beside it
  // carries the userName.
  const mentioned = members.filter(({ base }) => text.includes(`@${base.userName}`));
  return {
    content: mentioned.reduce(
      (written, { id, base }) => written.replaceAll(`@${base.userName}`, `{{mention:${id}}}`),
      text,
    ),
    mentionUserList: mentioned.map(({ id, base }) => ({
      userId: id,
      userName: base.userName,
      isInChat: true,
    })),
  };
}
