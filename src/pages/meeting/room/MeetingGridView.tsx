import { type UIEvent, useState } from "react";
import { useFrameHeight, useFrameWidth } from "~/common/frame";
import { PageDots } from "~/widgets/PageDots";
import { AvatarVideoView } from "./AvatarVideoView";
import { GridTile } from "./GridTile";
import { gridShape, tilePlace } from "./grid_shape";
import styles from "./MeetingGridView.module.css";
import type { MeetingParticipant } from "./participants";

interface MeetingGridViewProps {
  readonly participants: readonly MeetingParticipant[];
  /** Only one of them shows, and fills the view. */
  readonly isShrunk: boolean;
}

/** Everybody's tile, on pages to swipe through. */
export function MeetingGridView({ participants, isShrunk }: MeetingGridViewProps) {
  const [currentPage, setPage] = useState(0);
  const shape = gridShape(useFrameWidth(), useFrameHeight());
  const pageCount = isShrunk ? 1 : Math.ceil(participants.length / (shape.columns * shape.rows));
  const follow = ({ currentTarget: { scrollLeft, clientWidth } }: UIEvent<HTMLElement>) =>
    setPage(Math.round(scrollLeft / clientWidth));

  // One wants to see the others there.
  const single = participants.find(({ isMe }) => !isMe) ?? participants[0];
  const tiles = participants
    .map((participant, index) => {
      const place = tilePlace(index, participants.length, shape);
      const isSingle = participant === single;
      const isNear = Math.abs(place.page - currentPage) <= 1;
      return { ...participant, place, isSingle, isDrawn: isNear || isSingle };
    })
    .filter(({ isDrawn }) => isDrawn)
    // In an order that never changes, since a video that is moved in the page flickers.
    .sort((a, b) => (a.member.rtcRoomMemberId < b.member.rtcRoomMemberId ? -1 : 1));
  return (
    <div className={styles.view}>
      <div className={styles.pages} onScroll={follow}>
        {Array.from({ length: pageCount }, (_, page) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a page is nothing but its place
          <div key={page} className={styles.page} />
        ))}
        {tiles.map(({ member, isMe, place, isSingle }) => (
          <GridTile
            key={member.rtcRoomMemberId}
            place={isShrunk ? undefined : place}
            isHidden={isShrunk && !isSingle}
          >
            <AvatarVideoView member={member} isMe={isMe} />
          </GridTile>
        ))}
      </div>
      {pageCount > 1 && (
        <div className={styles.dots}>
          <PageDots pageCount={pageCount} currentPage={currentPage} />
        </div>
      )}
    </div>
  );
}
