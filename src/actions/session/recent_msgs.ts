/*
 * Walks an inbox backwards, page by page, until a page reaches past the given moment.
 */
import { throwingApiClient } from "~/api";
import * as dto from "~/dto";

const PAGE_SIZE = 50n;

/** What came into my inbox after a moment of the server's time, oldest first. */
export async function recentMsgs(
  inboxTag: dto.UserInboxTag,
  sinceMs: number,
): Promise<readonly dto.Msg[]> {
  const found: dto.Msg[] = [];
  // 0 means no position yet, so the first pull takes LATEST and later ones OLDER.
  for (let userSeqIdBegin = 0n; ; ) {
    const { OLDER, LATEST } = dto.PullDirection;
    const page = await throwingApiClient.msgPullByUser({
      userSeqIdBegin,
      limit: PAGE_SIZE,
      direction: userSeqIdBegin > 0n ? OLDER : LATEST,
      inboxTag,
    });
    const recent = page.msgList.filter(({ msgBase }) => Number(msgBase.msgCreatedAt) > sinceMs);
    found.push(...recent);
    // If only 30 of 50 are recent, the moment is crossed and older pages can't matter.
    if (!page.hasMore || recent.length < page.msgList.length) return found.reverse();
    userSeqIdBegin = page.userSeqIdNextBegin;
  }
}
