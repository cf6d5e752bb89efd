/*
 * Loads the card for a person and shows what the store already has in the meantime. The name part
 * and the field list wait for different things: the first for a userBase, the second for this load
 * or a userInfo from before. The children read the store by the same ids, so the loaded value
 * serves here only as a sign that the load is done.
 */
import { UserCardLoadAction } from "~/actions/directory/user_card";
import { nav } from "~/base/nav";
import { iconMore } from "~/common/icons";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getUser } from "~/store/entries/lookup";
import { AwaitedView } from "~/widgets/AwaitedView";
import { ContactActions } from "~/widgets/call/ContactActions";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { canReach } from "./can_reach";
import { UserCardFieldList } from "./UserCardFieldList";
import { UserCardHeader } from "./UserCardHeader";

export interface UserCardProps {
  readonly userId: string;
  /** The chat in which they were met. */
  readonly chatId?: string;
}

/** Who someone is, and the ways to reach them. */
export function UserCardPage({ userId, chatId }: UserCardProps) {
  const { t } = useTranslation("pages.user_card");
  const { value: user, failure } = useLoaded(
    { load: () => new UserCardLoadAction({ userId, chatId }) },
    [userId, chatId],
  );
  // When the selector has nothing to give, the three are undefined and count as false, so the page
  // shows only the waiting view.
  const { isMe, hasName, wasLoaded } =
    useStoreSelector(
      (state) => {
        const { userBase, userInfo } = getUser(state, userId) ?? {};
        const isMe = userId === state.profile.userId;
        // One's own card counts as named even without a userBase, because the header can fall back
        // on the details kept on the device.
        return { isMe, hasName: isMe || userBase !== undefined, wasLoaded: userInfo !== undefined };
      },
      [userId],
    ) ?? {};
  const isAllowed = useStoreSelector((state) => canReach(state, userId, chatId), [userId, chatId]);
  const settings = {
    icon: iconMore,
    label: t("setting.user_card_setting.title", "资料设置"),
    onTap: () => nav.push("/userCard/setting", { userId, chatId }),
  };

  return (
    <PageNavBar title={t("title", "个人名片")} actions={isMe ? [] : [settings]} safeArea>
      {hasName && (
        <>
          <UserCardHeader userId={userId} chatId={chatId} />
          <ContactActions userId={userId} isAllowed={isAllowed} />
        </>
      )}
      {user || wasLoaded ? (
        <UserCardFieldList userId={userId} chatId={chatId} />
      ) : (
        <AwaitedView failure={failure} />
      )}
    </PageNavBar>
  );
}
