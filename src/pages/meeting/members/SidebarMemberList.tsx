/*
 * Shows the participants of the meeting as a searchable, virtualised list, with the bar for all
 * microphones below it for managers. The participants feed three things: the fetch of user
 * records, the count in the title, and the search, whose result `listed` is what the rows are
 * drawn from. Two local hooks run beside the drawing: one fetches the users, the other closes the
 * page when the meeting is gone.
 */
import { useCallback, useEffect } from "react";
import { isRoomConnected } from "~/actions/calls/room_devices";
import { UserFetchAction } from "~/actions/records";
import { nav } from "~/base/nav";
import { iconUserAdd } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import {
  type MeetingParticipant,
  meetingActiveParticipantCount,
} from "~/pages/meeting/common/participants";
import { useMeetingParticipants } from "~/pages/meeting/common/useMeetingParticipants";
import { isRoomManager } from "~/store/calls/room_roles";
import { emit } from "~/store/store";
import { EmptyHint } from "~/widgets/EmptyHint";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { VirtualList } from "~/widgets/row_list/VirtualList";
import { SearchBar } from "~/widgets/SearchBar";
import { MicrophoneBar } from "./MicrophoneBar";
import { meetingInvite } from "./meeting_invite";
import { SidebarMemberItem } from "./SidebarMemberItem";
import styles from "./SidebarMemberList.module.css";
import { useMemberSearch } from "./useMemberSearch";

/** Everybody in the open room and those who are being called there. It closes with the room. */
export function SidebarMemberList() {
  const { t } = useTranslation("meeting.pages.MeetingPage.MeetingSidebar.SidebarMemberList");
  const participants = useMeetingParticipants();
  useUsers(participants);
  useCloseWithRoom();
  const { search, setSearch, listed } = useMemberSearch(participants);
  const isManager = useStoreSelector(({ uiMeetingPage }) => isRoomManager(uiMeetingPage));
  // Rows are known by member id, so they keep their identity when a search shifts their index. The
  // callback is renewed with `listed`, as an old one would look up ids in the former list.
  const keyOf = useCallback(
    (index: number) => listed[index]?.member.rtcRoomMemberId ?? "",
    [listed],
  );
  // Counted over all participants and not over `listed`, so the title doesn't change while one
  // searches.
  const count = meetingActiveParticipantCount(participants);
  return (
    <PageNavBar
      title={t("title", "管理成员 ({{count}})", { count })}
      background="var(--lm-color-bg-1)"
      actions={[
        { icon: iconUserAdd, label: t("invite_title", "邀请成员"), onTap: () => meetingInvite() },
      ]}
    >
      <div className={styles.search}>
        <SearchBar
          value={search}
          placeholder={t("search_members", "搜索成员")}
          onChanged={setSearch}
        />
      </div>
      {listed.length > 0 ? (
        <VirtualList
          count={listed.length}
          keyOf={keyOf}
          rowHeight={68}
          end={<div className={styles.end} data-managed={isManager || undefined} />}
        >
          {(index) => {
            // An index past the end of a shortened list gives undefined, and nothing is drawn for
            // it.
            const participant = listed[index];
            return participant && <SidebarMemberItem {...participant} />;
          }}
        </VirtualList>
      ) : (
        <EmptyHint text={search && t("search.empty", "未找到满足搜索条件的成员")} />
      )}
      {isManager && <MicrophoneBar />}
    </PageNavBar>
  );
}

/** Also of those who aren't in sight: one searches for their names. */
function useUsers(participants: readonly MeetingParticipant[]): void {
  // Nothing is fetched before the room is connected. As the effect depends on this too, those who
  // were listed earlier are asked for once the connection stands.
  const isConnected = useStoreSelector(isRoomConnected);
  useEffect(() => {
    const userIds = participants.map(({ member }) => member.rtcRoomMemberBase.userId);
    if (isConnected) emit(new UserFetchAction({ userIds }));
  }, [participants, isConnected]);
}

function useCloseWithRoom(): void {
  const entry = useEntry();
  const isOpen = useStoreSelector(({ uiMeetingPage }) => uiMeetingPage.meeting !== undefined);
  // Runs after the first render as well, so a page opened without a meeting closes at once.
  useEffect(() => {
    if (!isOpen) nav.closeCall(entry);
  }, [entry, isOpen]);
}
