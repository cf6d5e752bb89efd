/*
 * Walks the department tree inside a single page, without pushing a new one for each level. The
 * path of entered departments is the shared state: its last step decides whose nodes are loaded,
 * the whole of it feeds the bar at the top, and its length decides what going back does. Tapping a
 * department makes the path longer, while tapping a person opens their card and leaves the path
 * alone.
 */
import { memo } from "react";
import { LinkText } from "~/common/LinkText";
import { openUserCard } from "~/common/UserCardTap";
import { rootDepartmentId, useDepartmentNodes } from "~/common/useDepartmentNodes";
import { useLevels } from "~/common/useLevels";
import { useLongPress } from "~/common/useLongPress";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { departmentDisplayName, userBaseLocalizedName } from "~/store/entries/display_name";
import { getOrg, getUser } from "~/store/entries/lookup";
import { ItemCell } from "~/widgets/item_cell/ItemCell";
import { copyOffer } from "~/widgets/LmSelectableText";
import { useBackRule } from "~/widgets/navigator/entry";
import { PagedList } from "~/widgets/PagedList";
import { PathBar } from "~/widgets/PathBar";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { TapRow } from "~/widgets/TapRow";

/**
 * One step of the path. The name is kept beside the id, so the bar can show a department after the
 * list that contained it has been replaced.
 */
interface Department {
  readonly id: string;
  readonly name: string;
}

/** Everybody by department, from the top of the organisation down. */
export function DepartmentPage() {
  const { t } = useTranslation("pages.home.contact");
  const title = t("department", "组织部门");
  const orgName = useStoreSelector((state) =>
    userBaseLocalizedName(getOrg(state, rootDepartmentId)?.orgBase),
  );
  /** The departments below the top, down to the one in view. */
  const { path, enter, leaveTo } = useLevels<Department>([]);
  // Going back climbs one level while there is one to climb: with two departments entered it calls
  // leaveTo(1), which leaves the first in view. At the top no rule is set, so going back leaves
  // the page. The bar fits the same counting, because its step 0 is the organisation, and a step's
  // index is thus the number of departments to keep.
  useBackRule(path.length > 0 ? () => leaveTo(path.length - 1) : undefined);
  // An empty path has no last step, so the root department is loaded.
  const nodes = useDepartmentNodes(path.at(-1)?.id ?? rootDepartmentId);

  return (
    <PageNavBar title={title} background="var(--lm-color-bg-1)">
      <PathBar steps={[orgName || title, ...path.map(({ name }) => name)]} onTap={leaveTo} />
      <PagedList list={nodes} emptyText={t("list.empty", "列表为空")}>
        {({ nodeType, department: { departmentId: id, departmentBase }, user }) => {
          // A node has a department and a user side by side, and its type tells which of them to
          // read.
          if (nodeType === dto.DepartmentNodeType.USER) return <UserRow userId={user.userId} />;
          // The same object serves the row and the path, so the name copied by a long press is the
          // one the bar shows after entering.
          const department = { id, name: departmentDisplayName(departmentBase) };
          return <DepartmentRow department={department} onEnter={() => enter(department)} />;
        }}
      </PagedList>
    </PageNavBar>
  );
}

interface DepartmentRowProps {
  readonly department: Department;
  readonly onEnter: () => void;
}

/** A long press copies its name. */
function DepartmentRow({ department: { id, name }, onEnter }: DepartmentRowProps) {
  const press = useLongPress((at) => copyOffer(at, name));
  return (
    <TapRow onTap={onEnter} press={press}>
      <ItemCell item={{ type: "DEPARTMENT", id }} isAlwaysCounted />
    </TapRow>
  );
}

/** Someone, and what they say of themselves. */
const UserRow = memo(function UserRow({ userId }: { userId: string }) {
  // Read from the store by id, so the row needs just a string as its prop. That is what makes memo
  // work here: when the list is redrawn, rows with the same id are skipped.
  const intro = useStoreSelector(
    (state) => getUser(state, userId)?.userBase?.userIntro.introText,
    [userId],
  );
  return (
    <TapRow onTap={() => openUserCard(userId)}>
      <ItemCell
        item={{ type: "USER", id: userId }}
        detail={intro ? <LinkText text={intro} maxLines={1} /> : ""}
      />
    </TapRow>
  );
});
