/*
 * Holds the range types on offer and their labels, once for those who may contact the member and
 * once for those who may not. The same type can read quite differently in the two: USER_RANGE_NONE
 * means that nobody may in the first and that nobody is barred in the second. The labels are
 * functions, so translate runs at each call and not once at load.
 */
import { translate } from "~/base/text";
import { UserRangeType } from "~/dto";

const { USER_RANGE_ALL, USER_RANGE_ONLY_ORG, USER_RANGE_ONLY_CUSTOM, USER_RANGE_NONE } =
  UserRangeType;

/** In the order in which they are offered. */
export const rangeTypes = [
  USER_RANGE_ALL,
  USER_RANGE_ONLY_ORG,
  USER_RANGE_ONLY_CUSTOM,
  USER_RANGE_NONE,
] as const;

/** Who may. */
export const contactRangeNames = (): Record<UserRangeType, string> => ({
  [USER_RANGE_ALL]: translate("common.contact_range.all", "所有人"),
  [USER_RANGE_ONLY_ORG]: translate("common.contact_range.only_org", "仅企业内用户"),
  [USER_RANGE_ONLY_CUSTOM]: translate("common.contact_range.only_custom", "仅指定用户"),
  [USER_RANGE_NONE]: translate("common.contact_range.none", "禁止任何人"),
});

/** Who may not. */
export const disabledRangeNames = (): Record<UserRangeType, string> => ({
  [USER_RANGE_ALL]: translate("common.contact_disabled_range.all", "所有人"),
  [USER_RANGE_ONLY_ORG]: translate("common.contact_disabled_range.only_org", "仅企业内用户"),
  [USER_RANGE_ONLY_CUSTOM]: translate("common.contact_disabled_range.only_custom", "仅指定用户"),
  [USER_RANGE_NONE]: translate("common.contact_disabled_range.none", "不禁止"),
});
