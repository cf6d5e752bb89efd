import { DepartmentNodeSearchAction } from "~/actions/directory/department_nodes";
import { usePagedLoader } from "./usePagedLoader";

/** The whole organisation, as the highest department. */
export const rootDepartmentId = "0";

/** The departments and people right inside a department. With a chat their membership comes too. */
export function useDepartmentNodes(departmentId: string, chatId?: string) {
  return usePagedLoader(
    {
      load: (skip) => new DepartmentNodeSearchAction({ departmentId, chatId, skip }),
      keyOf: ({ nodeType, department, user }) =>
        `${nodeType}:${department.departmentId || user.userId}`,
    },
    [departmentId, chatId],
  );
}
