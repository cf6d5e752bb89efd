/*
 * Reads the organisation tree: departments by id, the contents of one department, and
 * organisations. Nothing is changed here, and unknown ids give no entry instead of an error.
 */
import * as dto from "~/dto";
import type { Operations } from "../operation";
import { departmentRecord } from "../world/department";
import { userSeenBy } from "../world/member";
import { sliceOf } from "../world/paging";

export const directoryOperations = {
  departmentGet: ({ world }, { itemList }) => ({
    departmentList: itemList.flatMap(({ departmentId }) => {
      const department = world.departments.get(departmentId);
      return department ? [departmentRecord(department)] : [];
    }),
  }),

  /** The departments and members right inside one; without an id, the top of the tree. */
  departmentNodeSearch({ world, me }, { departmentId, chatId, search, skip, limit }) {
    const parent = world.departments.get(departmentId);
    // An id that isn't found also leads to the top, where only departments without a parent are
    // listed and no members.
    const departments =
      parent?.children ?? [...world.departments.values()].filter((other) => !other.parent);
    // Members are told from departments by their account field. Departments stay in front of
    // members, the match is case-sensitive, and an empty search text matches every name.
    const nodes = [...departments, ...(parent?.members ?? [])].filter((node) =>
      ("account" in node ? node.base.userName : node.base.departmentName).includes(search),
    );
    const { items, paging } = sliceOf(nodes, { skip, limit });
    const nodeList = items.map((node) =>
      "account" in node
        ? {
            nodeType: dto.DepartmentNodeType.USER,
            user: userSeenBy(node, me, chatId ? [chatId] : []),
          }
        : { nodeType: dto.DepartmentNodeType.DEPARTMENT, department: departmentRecord(node) },
    );
    return { nodeList, ...paging };
  },

  // The order is that of the server, its own organisation first, not that of the request; an id
  // asked for twice gives one entry.
  orgGet: ({ world }, { itemList }) => ({
    orgList: [world.org, ...world.otherOrgs.values()].filter((org) =>
      itemList.some(({ orgId }) => orgId === org.orgId),
    ),
  }),
} satisfies Operations;
