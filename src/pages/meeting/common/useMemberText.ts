/*
 * Builds the text that names a member, with additions for me and for someone being called or still
 * connecting. Both translations are fetched on each render, because hooks may not depend on a
 * condition; place then picks the one that memberText uses.
 */
import type { Participant } from "livekit-client";
import type { Translate } from "~/base/text";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { isCalled, isExpected } from "~/store/calls/room_members";

interface MemberTextOptions {
  readonly name: string;
  readonly isMe: boolean;
  readonly peer?: Participant;
  /** Where it stands: an organisation may word it differently there. */
  readonly place: "tile" | "list";
}

/** Someone's name, with a word for me and for those who aren't there yet. */
export function useMemberText(member: dto.RtcRoomMember, options: MemberTextOptions): string {
  const { t: tile } = useTranslation("pages.meeting.widget.content.avatar_video_view");
  const { t: list } = useTranslation("meeting.pages.MeetingPage.MeetingSidebar.SidebarMemberItem");
  return memberText(options.place === "list" ? list : tile, member, options);
}

function memberText(
  t: Translate,
  member: dto.RtcRoomMember,
  { name: ownName, isMe, peer }: MemberTextOptions,
): string {
  // The word for me goes in first, and the result serves as the name below, so two additions can
  // stand together: "Ann (我) (连接中...)".
  const name = isMe ? t("name.is_me", "{{name}} (我)", { variables: { name: ownName } }) : ownName;
  if (isCalled(member)) return t("is_calling", "{{name}} (呼叫中...)", { variables: { name } });
  // With a peer the phone has arrived, and someone no longer expected isn't on the way, so neither
  // is called connecting.
  if (peer || !isExpected(member)) return name;
  return t("is_connecting", "{{name}} (连接中...)", { variables: { name } });
}
