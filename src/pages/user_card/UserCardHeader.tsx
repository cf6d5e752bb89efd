/*
 * Draws the top of the card from one view of the store, made by userCardHeaderVm. For the member's
 * own card, details kept on the device fill in while the store has no userBase for them. The view
 * also carries the membership in the chat, from which useMemberBan finds whether a ban runs.
 * Remark, department, intro and ban each get their line only when there is something to show.
 */
import { ImagePreviewOpenAction } from "~/actions/media/media_gallery";
import { AvatarImage } from "~/common/AvatarImage";
import { iconStar } from "~/common/icons";
import { LinkText } from "~/common/LinkText";
import { LiveTimeText } from "~/common/LiveTimeText";
import { LmIcon } from "~/common/LmIcon";
import { scaledFontSize } from "~/common/scale";
import { useKeptMember } from "~/common/useKeptMember";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { departmentDisplayName, userDisplayName } from "~/store/entries/display_name";
import { getUser, getUserDepartment } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { emit } from "~/store/store";
import { LmSelectableText } from "~/widgets/LmSelectableText";
import { UserTagBadgesSelector } from "~/widgets/lm_tag_badges/UserTagBadgesSelector";
import { useMemberBan } from "~/widgets/member_ban/useMemberBan";
import styles from "./UserCardHeader.module.css";
import type { UserCardProps } from "./UserCardPage";

/** The picture and the names, what they say of themselves, and whether they may write in the chat. */
export function UserCardHeader({ userId, chatId }: UserCardProps) {
  const { t } = useTranslation("pages.user_card.widgets.user_card_header");
  const user = useStoreSelector(
    (state) => userCardHeaderVm(state, userId, chatId),
    [userId, chatId],
  );
  // Asks for the kept details only on one's own card before its data is in; for others the flag is
  // false.
  const kept = useKeptMember(user?.isUnknownMe ?? false);
  // A ban with endsAt shows until when it lasts, one without it shows as permanent. The hook
  // stands before the early return because hooks must run in the same order at each render.
  const ban = useMemberBan(user?.membership);
  if (!user) return null;

  // The operator is || and not ??, so an empty name gives way to the kept one as well. With
  // neither, the heading is empty.
  const name = user.name || kept?.name || "";
  const departmentName = user.departmentName || kept?.departmentName;
  // Without an address from either source the picture gets no onTap, so there is nothing to open.
  const hasPicture = user.avatar?.image.uri || kept?.avatarUrl;
  const show = () => emit(new ImagePreviewOpenAction({ image: user.avatar }));
  return (
    <header className={styles.header}>
      <div className={styles.person}>
        <div className={styles.names}>
          <div className={styles.line}>
            <h2 className={styles.name}>
              <LmSelectableText text={name} />
            </h2>
            <UserTagBadgesSelector userId={userId} chatId={chatId} />
            {user.isStarFriend && (
              <LmIcon icon={iconStar} size={scaledFontSize(20)} className={styles.star} />
            )}
          </div>
          {user.hasRemark && (
            <p className={styles.detail}>
              <LmSelectableText text={user.ownName}>
                {t("origin_name", "原名: {{name}}", { variables: { name: user.ownName } })}
              </LmSelectableText>
            </p>
          )}
          {departmentName && (
            <p className={styles.detail}>
              <LmSelectableText text={departmentName} />
            </p>
          )}
        </div>
        <AvatarImage
          whose="user"
          image={user.avatar}
          src={kept?.avatarUrl}
          size={scaledFontSize(60)}
          radius={4}
          label={t("avatar", "头像")}
          onTap={hasPicture ? show : undefined}
        />
      </div>
      {user.intro && (
        <div className={styles.intro}>
          <LmSelectableText text={user.intro}>
            <LinkText text={user.intro} maxLines={3} />
          </LmSelectableText>
        </div>
      )}
      {ban && (
        <p className={styles.ban}>
          {ban.endsAt ? (
            <>
              <span>{t("being_banned", "禁言中，持续至")}</span>
              <span>
                <LiveTimeText timestamp={ban.endsAt} dateOnly withTime />
              </span>
            </>
          ) : (
            t("permanent_banned", "永久禁言中")
          )}
        </p>
      )}
    </header>
  );
}

/**
 * Gathers what the header shows, and copes with a user the store doesn't have: the reads are
 * optional, and the two flags about friendship become false. The name comes twice, as displayed
 * and as ownName, which is shown as the original name only when a remark is set. The membership is
 * looked up by chat, since a ban holds for one group and not for the person.
 */
function userCardHeaderVm(state: VamuxContext, userId: string, chatId: string | undefined) {
  const user = getUser(state, userId);
  // There may be no department at all; the empty object lets the name be asked for all the same.
  const { departmentBase } = getUserDepartment(state, user) ?? {};
  return {
    /** The server hasn't told of me yet. */
    isUnknownMe: userId === state.profile.userId && !user?.userBase,
    name: userDisplayName(user),
    ownName: userDisplayName(user, undefined, false),
    hasRemark: Boolean(user?.friendBase?.friendRemark),
    isStarFriend: user?.friendBase?.isStarFriend ?? false,
    departmentName: departmentDisplayName(departmentBase, { full: true }),
    avatar: user?.userBase?.userAvatar,
    intro: user?.userBase?.userIntro.introText,
    membership: user?.byChat?.get(chatId ?? "")?.chatUserBase?.groupUserBase,
  };
}
