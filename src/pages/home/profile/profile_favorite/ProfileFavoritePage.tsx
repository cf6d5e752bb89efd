/*
 * Shows the kept messages as a paged list and lets the member open, forward or remove them, singly
 * or several at once. One state, selectedIds, decides between the two modes: while it is undefined
 * a tap opens and a long press shows the menu, otherwise a tap selects and the selection bar is
 * open. Menu and bar end in the same forward and remove functions. Whatever removes a favourite,
 * here or on the detail page, is followed by a reload of the list.
 */
import { useState } from "react";
import { FavoriteSearchAction } from "~/actions/me/favorite";
import { nav } from "~/base/nav";
import { iconClose, iconDelete, iconShareExternal } from "~/common/icons";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { PagedList } from "~/widgets/PagedList";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { SelectionBar } from "~/widgets/SelectionBar";
import { TabBar } from "~/widgets/TabBar";
import { FavoriteMessageItem } from "./FavoriteMessageItem";
import { favoriteMenuShow } from "./favorite_menu";
import { favoritesForward, favoritesRemove } from "./favorite_operations";

type Tab = "all" | "message_history";

/** The messages that I keep. */
export function ProfileFavoritePage() {
  const { t } = useTranslation("pages.home.profile.profile_favorite");
  const [tab, setTab] = useState<Tab>("all"); // there are no favourites yet but messages
  // The tab is merely a dependency: load sends nothing but skip, so both tabs ask for the same
  // favourites.
  const list = usePagedLoader(
    {
      load: (skip) => new FavoriteSearchAction({ skip }),
      // The id that identifies an item here is also what the selection stores and what removal
      // sends.
      keyOf: ({ userFavoriteId }) => userFavoriteId,
    },
    [tab],
  );
  // Empty until the first items are there, so the lookups below need no check of their own.
  const favorites = list.items ?? [];
  // In the order in which they were selected; absent while nothing is.
  const [selectedIds, select] = useState<readonly string[]>();
  const isSelecting = selectedIds !== undefined;
  const endSelecting = () => select(undefined);

  // Turns ids into favourites in the order of selection. An id that the loaded items lack drops
  // out, so with ids a, b, c and b gone from the list, the title counts 2.
  const selected = (selectedIds ?? []).flatMap(
    (id) => favorites.find(({ userFavoriteId }) => userFavoriteId === id) ?? [],
  );
  // Starts selecting when nothing was selected yet. From undefined, a gives [a]; b then gives [a,
  // b]; a again gives [b]; and b again gives [], which is still the selecting mode, with both bar
  // actions disabled.
  const toggle = (id: string) =>
    select((ids = []) => (ids.includes(id) ? ids.filter((each) => each !== id) : [...ids, id]));

  // Whoever doesn't wait for what was tapped may be selecting others by now.
  const endSameSelecting = () => select((ids) => (ids === selectedIds ? undefined : ids));

  // The ids compared afterwards are those of the render in which the tap happened. From the menu
  // that is undefined, so a selection begun in the meantime survives; from the bar it is the array
  // that was sent, which any toggle since then has replaced by another.
  const forward = async (chosen: readonly dto.UserFavorite[]) => {
    if (await favoritesForward(chosen)) endSameSelecting();
  };
  const remove = async (chosen: readonly dto.UserFavorite[]) => {
    // Nothing was removed, so selection and list both stay.
    if (!(await favoritesRemove(chosen))) return;
    endSameSelecting();
    list.reload();
  };
  const open = async (favorite: dto.UserFavorite) => {
    // Hands over the items loaded so far, which are also the ones the gallery on that page can go
    // through.
    const page = nav.push("/home/profile/favorite/detail", { favorite, favorites });
    // A truthy result means that the favourite was removed there. Leaving without an answer should
    // not cost a reload.
    if (await page.result) list.reload();
  };

  return (
    <PageNavBar
      title={
        isSelecting
          ? t("widgets.multi_select_header_bar.selected", "已选择{{selectedNum}}条收藏", {
              variables: { selectedNum: selected.length },
            })
          : t("favorite", "收藏")
      }
      bottom={
        <TabBar
          tabs={[
            { tab: "all", name: t("tab.all", "全部") },
            { tab: "message_history", name: t("tab.message_history", "聊天记录") },
          ]}
          current={tab}
          onSelect={(next) => {
            // The selection ends before the tab changes, so that no ids chosen under one tab
            // remain under the other.
            endSelecting();
            setTab(next);
          }}
        />
      }
      onBack={isSelecting ? endSelecting : undefined}
      safeArea={!isSelecting} // the bar for the selected ones keeps clear of the edge by itself
    >
      <PagedList
        list={list}
        rowHeight={100}
        emptyText={t("widgets.favorite_list.favorite.empty", "收藏为空")}
      >
        {(favorite) => (
          <FavoriteMessageItem
            favorite={favorite}
            favorites={favorites}
            checked={selectedIds?.includes(favorite.userFavoriteId)}
            onTap={() => (isSelecting ? toggle(favorite.userFavoriteId) : void open(favorite))}
            onPress={(at) =>
              !isSelecting &&
              favoriteMenuShow(at, favorite, {
                // The menu acts on the pressed favourite alone; it is offered just while nothing
                // is selected.
                onForward: () => void forward([favorite]),
                onRemove: () => void remove([favorite]),
                // With no selection yet, this toggle both enters the selecting mode and checks the
                // pressed one.
                onSelect: () => toggle(favorite.userFavoriteId),
              })
            }
          />
        )}
      </PagedList>
      <SelectionBar
        isOpen={isSelecting}
        actions={[
          {
            icon: iconShareExternal,
            label: t("common.share", "分享"),
            disabled: selected.length === 0,
            onTap: () => void forward(selected),
          },
          {
            icon: iconDelete,
            label: t("common.delete", "删除"),
            disabled: selected.length === 0,
            onTap: () => void remove(selected),
          },
          { icon: iconClose, label: t("common.cancel", "取消"), onTap: endSelecting },
        ]}
      />
    </PageNavBar>
  );
}
