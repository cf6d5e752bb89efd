/*
 * Lets one walk from a root menu down into lists of things to choose: recent chats, departments
 * with their people, and managed groups. `useLevels` holds the path, `LevelView` draws its last
 * level, and `onEnter` adds a level to go deeper. The path bar appears once there is more than the
 * root. The views read the options of the selector from `useChatSelector` instead of getting them
 * as props.
 */
import { MyGroupsLoadAction } from "~/actions/groups/my_groups";
import { showInfoToast } from "~/base/toast";
import { iconRightArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { rootDepartmentId, useDepartmentNodes } from "~/common/useDepartmentNodes";
import { useLevels } from "~/common/useLevels";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { departmentDisplayName } from "~/store/entries/display_name";
import { EmptyHint } from "~/widgets/EmptyHint";
import { PagedList } from "~/widgets/PagedList";
import { PathBar } from "~/widgets/PathBar";
import { TapRow } from "~/widgets/TapRow";
import styles from "./ChatSelectorContacts.module.css";
import { ChatSelectorRecentList } from "./ChatSelectorRecentList";
import { ChatSelectorRow } from "./ChatSelectorRow";
import { useChatSelector } from "./chat_selector_controller";

/**
 * One step of the path. It carries its title, so that the path bar can name a department without
 * looking it up again.
 */
interface Level {
  readonly kind: "root" | "recent" | "department" | "managed" | "external";
  readonly title: string;
  /**
   * Set for a department that was entered from a list. The root menu leaves it out, and
   * `rootDepartmentId` takes its place.
   */
  readonly departmentId?: string;
}

/** The ways to recent chats, to everybody by department, and to the groups that I manage. */
export function ChatSelectorContacts() {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { path, enter, leaveTo } = useLevels<Level>([{ kind: "root", title: t("root", "通讯录") }]);
  // The cast counts on a path that is never empty: it starts with the root, and a tap on the first
  // step of the bar asks `leaveTo` for 1, not 0.
  const level = path.at(-1) as Level;
  return (
    <>
      {path.length > 1 && (
        <PathBar steps={path.map(({ title }) => title)} onTap={(index) => leaveTo(index + 1)} />
      )}
      <LevelView level={level} onEnter={enter} />
    </>
  );
}

interface LevelViewProps {
  readonly level: Level;
  readonly onEnter: (level: Level) => void;
}

function LevelView({ level, onEnter }: LevelViewProps) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  switch (level.kind) {
    case "root":
      return <Ways onEnter={onEnter} />;
    case "recent":
      return <ChatSelectorRecentList />;
    case "department":
      return (
        <DepartmentList departmentId={level.departmentId ?? rootDepartmentId} onEnter={onEnter} />
      );
    case "managed":
      return <ManagedGroupList />;
    case "external":
      return <EmptyHint text={t("emptyExternalContact", "未找到外部联系人")} />;
  }
}

function Ways({ onEnter }: Pick<LevelViewProps, "onEnter">) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { types } = useChatSelector().options;
  const isTreeHidden = useStoreSelector((state) => state.profile.disallowViewDepartmentTree);
  const ways: Level[] = [
    { kind: "recent", title: t("contact", "最近聊天") },
    { kind: "department", title: t("department", "组织部门") },
    { kind: "managed", title: t("manage_group", "管理的群聊") },
    { kind: "external", title: t("external_contact", "外部联系人") },
  ];
  // External contacts get a toast, yet their level is entered as well and shows an empty hint.
  const enter = (level: Level) => {
    if (level.kind === "external") showInfoToast(t("no_external_contact", "暂无外部联系人"));
    onEnter(level);
  };
  // Departments are left out when the profile forbids the tree, managed groups when no group may
  // be chosen. With the tree hidden and USER as the sole type, the recent and the external way
  // remain.
  return ways
    .filter(({ kind }) => !(isTreeHidden && kind === "department"))
    .filter(({ kind }) => !(kind === "managed" && !types.includes("GROUP")))
    .map((level) => (
      <TapRow key={level.kind} onTap={() => enter(level)}>
        <span className={styles.way}>{level.title}</span>
        <LmIcon icon={iconRightArrow} size={18} className={styles.arrow} />
      </TapRow>
    ));
}

interface DepartmentListProps extends Pick<LevelViewProps, "onEnter"> {
  readonly departmentId: string;
}

function DepartmentList({ departmentId, onEnter }: DepartmentListProps) {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { checkInside, emptyText } = useChatSelector().options;
  const nodes = useDepartmentNodes(departmentId, checkInside);
  return (
    <PagedList
      list={nodes}
      emptyText={emptyText || t("emptyNode", "未找到满足搜索条件的部门或人员")}
    >
      {({ nodeType, department, user }) => {
        // A node is either a person or a department. A person has nothing inside, so the row gets
        // no `onEnter`.
        if (nodeType === dto.DepartmentNodeType.USER) {
          return <ChatSelectorRow item={{ type: "USER", id: user.userId }} />;
        }
        // The department can be chosen as a whole or entered. Entering adds a level with its id
        // and name, which draws this same list one step further down.
        const { departmentId: id, departmentBase } = department;
        const title = departmentDisplayName(departmentBase);
        return (
          <ChatSelectorRow
            item={{ type: "DEPARTMENT", id }}
            onEnter={() => onEnter({ kind: "department", title, departmentId: id })}
          />
        );
      }}
    </PagedList>
  );
}

function ManagedGroupList() {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { emptyText } = useChatSelector().options;
  // The dependencies are empty because nothing in the request comes from props or options.
  const groups = usePagedLoader(
    { load: () => new MyGroupsLoadAction({ role: "isManager" }), keyOf: ({ chatId }) => chatId },
    [],
  );
  return (
    <PagedList list={groups} emptyText={emptyText || t("emptyGroup", "未找到满足搜索条件的群聊")}>
      {({ chatId }) => <ChatSelectorRow item={{ type: "GROUP", id: chatId }} />}
    </PagedList>
  );
}
