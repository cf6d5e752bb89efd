/*
 * Shows the chosen members in their order and lets a held finger reorder or remove them. The list
 * of ids belongs to the parent: every change goes out through onChange and comes back as
 * memberIds, while only the held member and the finger's position are state here. A hold begins on
 * the list, each move may already change the order, and the release decides about removal.
 */
import { useEffectEvent, useState } from "react";
import { AvatarImage } from "~/common/AvatarImage";
import { frameRect } from "~/common/frame";
import { IconButton } from "~/common/IconButton";
import { iconPlus } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getUser } from "~/store/entries/lookup";
import { selectGroupMembers } from "~/widgets/lm_chat_selector/select_group_members";
import { useHold } from "~/widgets/useHold";
import styles from "./group_avatar.module.css";

interface AvatarMembersProps {
  readonly chatId: string;
  /**
   * Their order is the order of the places on the picture.
   */
  readonly memberIds: readonly string[];
  /**
   * Also the number of equal columns into which the list's width is divided to find the place
   * under a finger.
   */
  readonly maxCount: number;
  readonly onChange: (memberIds: readonly string[]) => void;
}

/** A member that a finger holds, and where, in pixels of the page. */
interface Held {
  readonly userId: string;
  readonly x: number;
  readonly y: number;
}

/** From the lower end of the page. */
const REMOVAL_HEIGHT = 100;
const HOLD_MS = 500;

/** Whose pictures stand for the group. They are held and moved to another place, or down to be removed. */
export function AvatarMembers({ chatId, memberIds, maxCount, onChange }: AvatarMembersProps) {
  const { t } = useTranslation(
    "pages.chat.chat_more.group_setting.group_avatar_edit.group_member_avatar",
  );
  const [held, setHeld] = useState<Held>();
  // The selection starts with the present members, and what is chosen replaces the whole list
  // instead of being added to it.
  const add = () =>
    selectGroupMembers(
      { chatId, selected: memberIds, multiple: true, maxCount, title: t("member", "选择成员") },
      async (userIds) => {
        onChange(userIds);
        return true;
      },
    );
  // The width is divided by maxCount, not by the members there are: in a list 300 pixels wide with
  // 9 places, a finger 120 pixels from the left is at 3.6, so at place 3. With only three members
  // that is limited to 2, the last one. As an effect event it sees the newest memberIds, though
  // one hold lasts through many renders.
  const move = useEffectEvent((userId: string, { clientX: x, clientY: y }: PointerEvent) => {
    setHeld({ userId, x, y });
    const { left = 0, width = 0 } = list.current?.getBoundingClientRect() ?? {};
    const from = memberIds.indexOf(userId);
    const place = Math.floor(((x - left) / width) * maxCount);
    const to = Math.max(0, Math.min(place, memberIds.length - 1));
    // The member may be gone from the list by now, and a finger moving within one place must not
    // report a change each time.
    if (from < 0 || from === to) return;
    const others = memberIds.filter((other) => other !== userId);
    // The member is taken out first, so the place counts in the finished order: a, b, c with a
    // moved to 2 becomes b, c, a.
    onChange(others.toSpliced(to, 0, userId));
  });
  const release = useEffectEvent((userId: string, { clientY }: PointerEvent) => {
    // With the frame's lower end at 800, a release at 701 removes the member and one at 700
    // doesn't.
    if (clientY > frameRect().bottom - REMOVAL_HEIGHT) {
      onChange(memberIds.filter((other) => other !== userId));
    }
    setHeld(undefined);
  });
  // The list hears of the finger: the picture itself changes its place.
  const list = useHold<HTMLUListElement>(HOLD_MS, ({ target, clientX: x, clientY: y }) => {
    // The item with the add button carries no user id, so holding it starts nothing.
    const { userId } = (target as HTMLElement).dataset;
    // A finger that has moved on by then only passes by.
    if (!userId || document.elementFromPoint(x, y) !== target) return undefined;
    setHeld({ userId, x, y });
    return {
      move: (finger) => move(userId, finger),
      release: (finger) => release(userId, finger),
      // Ends the hold without removing anybody, but an order that was changed on the way stays.
      drop: () => setHeld(undefined),
    };
  });
  return (
    <>
      <h2 className={styles.caption}>{t("member", "选择成员")}</h2>
      <p className={styles.hint}>{t("delete_member_hint", "长按头像以交换顺序或删除")}</p>
      <ul ref={list} className={styles.members}>
        {memberIds.map((userId) => (
          <HeldMember
            key={userId}
            userId={userId}
            held={held?.userId === userId ? held : undefined}
          />
        ))}
        {memberIds.length < maxCount && (
          <li>
            <IconButton
              className={styles.add}
              icon={iconPlus}
              size={15}
              label={t("add", "添加")}
              onTap={add}
            />
          </li>
        )}
      </ul>
      {held && <div className={styles.removal}>{t("drag_to_remove", "拖到此处删除")}</div>}
    </>
  );
}

interface HeldMemberProps {
  readonly userId: string;
  readonly held: Held | undefined;
}

function HeldMember({ userId, held }: HeldMemberProps) {
  const image = useStoreSelector((state) => getUser(state, userId)?.userBase?.userAvatar, [userId]);
  // The finger is measured from the window and the picture is placed from the frame: with the
  // frame's left edge at 200, a finger at 260 gives 60.
  return (
    <li className={styles.member} data-user-id={userId}>
      <span
        className={held && styles.held}
        style={held && { left: held.x - frameRect().left, top: held.y - frameRect().top }}
      >
        <AvatarImage whose="user" image={image} size="100%" fit="cover" />
      </span>
    </li>
  );
}
