/*
 * Shows one favourite on its own page, with sharing and deleting in the title bar. Both actions
 * pass a list of one to the same operations that the list page uses for several. The page reports
 * back through answer just when the favourite was removed, which is how the list learns that it
 * has to reload.
 */
import { iconDelete, iconShareExternal } from "~/common/icons";
import { useSelectionTap } from "~/common/useSelectionTap";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { FavoriteContent } from "./FavoriteContent";
import { favoritesForward, favoritesRemove } from "./favorite_operations";
import styles from "./ProfileFavoriteDetailPage.module.css";

interface ProfileFavoriteDetailPageProps {
  readonly favorite: dto.UserFavorite;
  /** All of the list, whose pictures can be looked through. */
  readonly favorites: readonly dto.UserFavorite[];
  /** It is no favourite any more. */
  readonly answer: (isRemoved: true) => void;
}

/** A favourite by itself. */
export function ProfileFavoriteDetailPage(props: ProfileFavoriteDetailPageProps) {
  const { favorite, favorites, answer } = props;
  const { t } = useTranslation("pages.home.profile.profile_favorite.profile_favorite_detail");
  const remove = async () => {
    // A declined dialog or a failed request gives false, and then the page stays as it is and
    // answers nothing.
    if (await favoritesRemove([favorite])) answer(true);
  };
  return (
    <PageNavBar
      title={t("favorite_detail", "收藏详情")}
      background="var(--lm-color-bg-1)"
      actions={[
        {
          icon: iconShareExternal,
          label: t("common.share", "分享"),
          // The result is ignored here, since forwarding changes nothing about the favourite.
          onTap: () => favoritesForward([favorite]),
        },
        { icon: iconDelete, label: t("common.delete", "删除"), onTap: remove },
      ]}
      safeArea
    >
      <div className={styles.card} {...useSelectionTap()}>
        <FavoriteContent favorite={favorite} favorites={favorites} />
      </div>
    </PageNavBar>
  );
}
