import { UserCardLoadAction } from "~/actions/directory/user_card";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getUser } from "~/store/entries/lookup";
import { AwaitedView } from "~/widgets/AwaitedView";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { UserCardActions } from "./UserCardActions";
import { UserCardFieldList } from "./UserCardFieldList";
import { UserCardHeader } from "./UserCardHeader";

export interface UserCardProps {
  readonly userId: string;
  /** The chat in which they were met. */
  readonly chatId?: string;
}

/** Who someone is, and the way to write to them. */
export function UserCardPage({ userId, chatId }: UserCardProps) {
  const { t } = useTranslation("pages.user_card");
  const { failure } = useLoaded({ load: () => new UserCardLoadAction({ userId, chatId }) }, [
    userId,
    chatId,
  ]);
  const known = useStoreSelector(
    (state) => {
      const { userBase, userInfo } = getUser(state, userId) ?? {};
      return {
        byName: userBase !== undefined || userId === state.profile.userId,
        wholly: userInfo !== undefined,
      };
    },
    [userId],
  );

  return (
    <PageNavBar title={t("title", "个人名片")} safeArea>
      {known?.byName && (
        <>
          <UserCardHeader userId={userId} chatId={chatId} />
          <UserCardActions userId={userId} chatId={chatId} />
        </>
      )}
      {known?.wholly ? (
        <UserCardFieldList userId={userId} chatId={chatId} />
      ) : (
        <AwaitedView failure={failure} />
      )}
    </PageNavBar>
  );
}
