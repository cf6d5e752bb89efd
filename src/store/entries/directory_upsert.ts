/** Departments and organisations. */

import { UiDepartment, UiOrg, type VamuxContext } from "~/store/records";
import type { UiDepartmentPatch, UiOrgPatch } from "~/store/records/patch";
import { entriesUpsert, merged, missingMarks, type Patches, type UpsertOptions } from "./upsert";

/**
 * A patch for a department that isn't stored is dropped unless `createIfMissing` is set. Without
 * `overwrite`, a stored `departmentBase` gives way only to one with a greater version, so a late
 * answer can't undo a newer one.
 */
export function departmentUpsertMany(
  state: VamuxContext,
  patches: Patches<UiDepartmentPatch>,
  options: UpsertOptions = {},
): VamuxContext {
  const byId = entriesUpsert(
    state.department.byId,
    patches,
    options,
    (departmentId) => new UiDepartment({ departmentId }),
    (department, patch) => merged(department, patch, options),
  );
  return state.with({ department: state.department.with({ byId }) });
}

export function missingDepartmentsMark(
  state: VamuxContext,
  departmentIds: readonly string[],
): VamuxContext {
  // An id whose `departmentBase` has come in the meantime gets no mark.
  const marks = missingMarks(state.department.byId, departmentIds, "departmentBase");
  // The ids asked for may have no entry yet, and without `createIfMissing` their marks would be
  // dropped.
  return departmentUpsertMany(state, marks, { createIfMissing: true });
}

export function orgUpsertMany(
  state: VamuxContext,
  patches: Patches<UiOrgPatch>,
  options: UpsertOptions = {},
): VamuxContext {
  const byId = entriesUpsert(
    state.org.byId,
    patches,
    options,
    (orgId) => new UiOrg({ orgId }),
    (org, patch) => merged(org, patch, options),
  );
  return state.with({ org: state.org.with({ byId }) });
}
