/*
 * Offers the entrances to departments, groups and outside contacts. Each row below the
 * organisation pushes a route of its own, and the lists are loaded there, so all that is read here
 * is the organisation's name and the permission to see the departments. The name passes through
 * three stages: the store, what was kept of the member, and a blank placeholder.
 */
import { nav } from "~/base/nav";
import { showInfoToast } from "~/base/toast";
import { iconDepartment, iconExternalContact, iconUserGroup } from "~/common/icons";
import { useKeptMember } from "~/common/useKeptMember";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { useSearchButton } from "~/pages/home/search_button";
import { userBaseLocalizedName } from "~/store/entries/display_name";
import { getOrg, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import logo from "../../../../assets/brand/logo.svg?raw";
import styles from "./ContactPage.module.css";

/** The ways to the people and groups of the organisation. */
export function ContactPage() {
  const { t } = useTranslation("pages.home.contact");
  // Empty until both my user record and my organisation are in the store. The row then falls back
  // to the kept name, and after that to a zero-width space, so its title is never an empty string.
  const orgName = useStoreSelector(myOrgName);
  // The argument says whether a kept name is still needed, which ends as soon as the store has
  // one.
  const kept = useKeptMember(!orgName);
  const isTreeHidden = useStoreSelector((state) => state.profile.disallowViewDepartmentTree);
  // The row stays in place for members who may not see the tree, and a tap tells them why instead
  // of opening the page. A flag that isn't set counts as permission.
  const showDepartments = () => {
    if (!isTreeHidden) nav.push("/home/contact/department");
    else showInfoToast(t("no_view_department_tree_permission", "没有查看组织部门的权限"));
  };
  return (
    <PageNavBar
      title={t("common.contact", "通讯录")}
      backButton={null}
      actions={[useSearchButton()]}
    >
      <CellGroup>
        <ListCell icon={logo} title={orgName || kept?.orgName || "\u200b"} />
        <ListCell
          icon={iconDepartment}
          title={t("department", "组织部门")}
          onTap={showDepartments}
          className={styles.departments}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          icon={iconUserGroup}
          title={t("create_group", "创建的群聊")}
          onTap={() => nav.push("/home/contact/group_list/create")}
          className={styles.created}
        />
        <ListCell
          icon={iconUserGroup}
          title={t("manage_group", "管理的群聊")}
          onTap={() => nav.push("/home/contact/group_list/manage")}
          className={styles.managed}
        />
        <ListCell
          icon={iconUserGroup}
          title={t("joined_group", "加入的群聊")}
          onTap={() => nav.push("/home/contact/group_list/joined")}
          className={styles.joined}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          icon={iconExternalContact}
          title={t("external_contact", "外部联系人")}
          onTap={() => nav.push("/home/contact/external_contact")}
        />
      </CellGroup>
    </PageNavBar>
  );
}

/**
 * Takes two lookups: my user record gives the id of the organisation, and that id finds the
 * organisation. Either may be absent, in which case undefined is passed along instead of an error
 * being thrown, and the page treats an empty result as "not known yet".
 */
function myOrgName(state: VamuxContext): string {
  const me = getUser(state, state.profile.userId);
  return userBaseLocalizedName(getOrg(state, me?.userBase?.orgId)?.orgBase);
}
