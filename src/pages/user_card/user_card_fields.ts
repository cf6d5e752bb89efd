import { plainName } from "~/base/plain_name";
import { currentLanguageTag, translate } from "~/base/text";
import * as dto from "~/dto";
import { departmentDisplayName } from "~/store/entries/display_name";
import { getOrg, getUser, getUserDepartment } from "~/store/entries/lookup";
import type { UiUser, VamuxContext } from "~/store/records";

export interface UserCardField {
  readonly label: string;
  readonly type: dto.UserCustomFieldType;
  readonly value: string;
  /** Of what I noted alone; it may have none. */
  readonly images?: readonly dto.FileImage[];
}

const { TEXT, SELECT } = dto.UserCustomFieldType;

/** What a card tells of someone: the fields that the organisation shows, in its order, and the alias. */
export function userCardFields(
  state: VamuxContext,
  userId: string,
  chatId: string | undefined,
): UserCardField[] {
  const user = getUser(state, userId);
  const alias = user?.byChat?.get(chatId ?? "")?.chatUserBase?.groupUserBase.groupAlias;
  const fields = [
    ...organisationFields(state, user),
    { label: translate("common.group_alias", "群昵称"), type: TEXT, value: plainName(alias ?? "") },
  ];
  return fields.filter(({ value, images }) => value || images?.length);
}

function organisationFields(state: VamuxContext, user: UiUser | undefined): UserCardField[] {
  const orgBase = getOrg(state, user?.userBase?.orgId)?.orgBase;
  if (!user?.userInfo || !orgBase) return [];
  const { userCardMeta } = orgBase;
  return userCardMeta.fieldKeyOrderList.flatMap((key) => {
    if (key === "F-FRIEND-REMARK") return myNotes(user);
    if (key === "F-DEPARTMENT") {
      const { departmentBase } = getUserDepartment(state, user) ?? {};
      const value = departmentDisplayName(departmentBase, {
        full: userCardMeta.showFullDepartment,
      });
      return { label: translate("common.user_field.department", "部门"), type: TEXT, value };
    }
    // Keys of this kind name what every card has, and newer ones than we know may come.
    if (key.startsWith("F-")) return [];
    return customField(orgBase, user.userInfo, key) ?? [];
  });
}

function myNotes({ friendBase, friendInfo }: UiUser): UserCardField[] {
  return [
    {
      label: translate("common.user_field.friend_remark", "备注"),
      type: TEXT,
      value: friendBase?.friendRemark ?? "",
    },
    {
      label: translate("common.user_field.friend_intro", "描述"),
      type: TEXT,
      value: friendInfo?.friendIntro ?? "",
      images: friendInfo?.friendIntroImageList,
    },
  ];
}

/** One that the organisation has thought of. */
function customField(
  { userCustomFieldMetaList }: dto.OrgBase,
  info: dto.UserInfo | undefined,
  key: string,
): UserCardField | undefined {
  const meta = userCustomFieldMetaList.find(({ fieldKey }) => fieldKey === key);
  const field = info?.userCustomFieldList.find(({ fieldKey }) => fieldKey === key);
  if (!meta || !field) return undefined;
  const label = meta.fieldNameI18n[currentLanguageTag()] || meta.fieldName;
  if (meta.fieldType !== SELECT) return { label, type: meta.fieldType, value: valueText(field) };

  const chosen = meta.fieldValueOptionList.find(({ fieldKey }) => fieldKey === field.fieldValue);
  return chosen && { label, type: chosen.fieldType, value: valueText(chosen) };
}

type FieldValue = Pick<dto.UserInfo_UserCustomField, "fieldValue" | "fieldValueI18n">;

const valueText = ({ fieldValue, fieldValueI18n }: FieldValue) =>
  fieldValueI18n[currentLanguageTag()] || fieldValue;

/** The moment that a date or time field tells; `undefined` when it tells none. */
export function fieldTimeMs(value: string): number | undefined {
  const isDay = /^\d{4}-\d{2}-\d{2}$/.test(value);
  // A day begins at midnight here, which by itself would be read as midnight in Greenwich.
  const time = Date.parse(isDay ? `${value}T00:00` : value);
  return Number.isNaN(time) ? undefined : time;
}
