/*
 * Edits the two ranges that decide who may contact the member. Both exported pages are thin: each
 * hands its title, its labels and the name of one range to the same inner page, which reads that
 * range through rangeVm and writes it with CollaborationRangeUpdateAction. No choice is kept
 * locally, so the check mark follows the store. Choosing particular people first goes through the
 * chat selector, while the other types are sent at once.
 */
import { CollaborationRangeUpdateAction, type RangeName } from "~/actions/me/collaboration_range";
import { type Translate, translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { UserRangeType, type UserSelectRange } from "~/dto";
import { perform } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { CheckCell } from "~/widgets/cell/CheckCell";
import { chatSelect } from "~/widgets/lm_chat_selector/chat_select";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./RangeSettingPages.module.css";
import { customRange, itemsOf, namesIn, rangeVm } from "./range";
import { contactRangeNames, disabledRangeNames, rangeTypes } from "./range_names";

/** Who may write to me and work with me. */
export function ContactRangeSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.privacy_setting.contact_range_setting_page",
  );
  return (
    <RangeSettingPage
      title={t("contact_range", "谁可以与我私聊和协作")}
      name="collaborationRange"
      names={contactRangeNames()}
      t={t}
    />
  );
}

/** Who may not, though they are among those who may. */
export function ContactDisableRangeSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.privacy_setting.contact_disable_range_setting_page",
  );
  return (
    <RangeSettingPage
      title={t("contact_disable_range", "谁禁止与我私聊或协作")}
      name="disallowCollaborationRange"
      names={disabledRangeNames()}
      t={t}
    />
  );
}

interface RangeSettingPageProps {
  readonly title: string;
  /**
   * Picks both the field that is read and the one that is updated, so the two can't drift apart.
   */
  readonly name: RangeName;
  readonly names: Record<UserRangeType, string>;
  readonly t: Translate;
}

function RangeSettingPage({ title, name, names, t }: RangeSettingPageProps) {
  const vm = useStoreSelector((state) => rangeVm(state, name), [name]);
  // Without a view model nothing may be set, so the cells start out disabled rather than open to a
  // change that might not be allowed.
  const { range, canSet = false } = vm ?? {};

  // Sends only the changed fields. For a plain type that is userRangeType alone, and the lists of
  // chosen ids aren't mentioned.
  const change = async (changes: Partial<UserSelectRange>) => {
    const { ok } = await perform(new CollaborationRangeUpdateAction({ name, changes }));
    if (!ok) showErrorToast(t("update.failed", "更新失败"));
  };
  const choosePeople = async () => {
    const chosen = await chatSelect({
      from: "contacts",
      types: ["DEPARTMENT", "GROUP", "USER"],
      multiple: true,
      title: t("set_custom_user", "指定用户"),
      emptyText: t("select_chat_empty", "未找到满足条件的聊天"),
      selectedEmptyText: t("selected_chat_empty", "请选择聊天"),
      selected: itemsOf(range),
    });
    // A falsy result changes nothing. An empty array is truthy, so it would be sent as a custom
    // range that holds nobody.
    if (chosen) await change(customRange(chosen));
  };
  const choose = (userRangeType: UserRangeType) =>
    userRangeType === UserRangeType.USER_RANGE_ONLY_CUSTOM
      ? choosePeople()
      : change({ userRangeType });
  return (
    <PageNavBar title={title} safeArea>
      <CellGroup>
        {rangeTypes.map((type) => {
          // When the organisation forbids choosing, no type is checked at all. When only the other
          // range has settled the matter, the check stays and the cells are merely disabled.
          const isChosen = vm?.isShown === true && type === range?.userRangeType;
          const isCustom = type === UserRangeType.USER_RANGE_ONLY_CUSTOM;
          return (
            <CheckCell
              key={type}
              title={names[type]}
              subtitle={isChosen && isCustom && range && <RangeSummary range={range} t={t} />}
              checked={isChosen}
              disabled={!canSet}
              onTap={canSet ? () => void choose(type) : undefined}
            />
          );
        })}
      </CellGroup>
    </PageNavBar>
  );
}

/** "已选择 王五、赵六 等 7 个聊天 点击编辑" */
function RangeSummary({ range, t }: { readonly range: UserSelectRange; readonly t: Translate }) {
  // The names are a sample and the count is the whole: with seven chosen and only two names known,
  // it names two and says 7. When no name is known, the text gives the count alone.
  const names = useStoreSelector((state) => namesIn(state, range), [range]) ?? [];
  const name = names.join(translate("common.pause_mark", "、"));
  const count = itemsOf(range).length;
  return (
    <>
      {name
        ? t("user_select_range", "已选择 {{name}} 等 {{count}} 个聊天", {
            count,
            variables: { name },
          })
        : t("user_select_range.total", "已选择 {{count}} 个聊天", { count })}{" "}
      <span className={styles.edit}>{t("click_to_edit", "点击编辑")}</span>
    </>
  );
}
