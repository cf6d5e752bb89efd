/*
 * Builds the department tree from the top down: a parent must exist first, since a new department
 * derives its ancestor ids and full name from it. Member counts are worked out afresh for each
 * record.
 */
import * as dto from "~/dto";
import type { Member } from "./member";

export interface Department {
  readonly id: string;
  readonly base: dto.DepartmentBase;
  readonly parent?: Department;
  readonly children: Department[];
  /** Without those of the departments below. */
  readonly members: Member[];
}

/**
 * Below a parent with id b and ancestors [a], the new list is [a, b], topmost first.
 */
export function newDepartment(id: string, version: bigint, name: string, parent?: Department) {
  const department: Department = {
    id,
    base: dto.make(dto.DepartmentBaseSchema, {
      departmentBaseVersion: version,
      departmentParentIdList: parent ? [...parent.base.departmentParentIdList, parent.id] : [],
      departmentName: name,
      departmentFullName: parent ? `${parent.base.departmentFullName}/${name}` : name,
      sortOrder: BigInt(parent?.children.length ?? 0),
    }),
    parent,
    children: [],
    members: [],
  };
  // Comes after sortOrder was taken from the number of earlier siblings: the first child gets 0,
  // the third 2.
  parent?.children.push(department);
  return department;
}

/** The members of a department and of all below it. */
export function allMembers({ members, children }: Department): Member[] {
  return [...members, ...children.flatMap(allMembers)];
}

export function departmentRecord(department: Department): dto.Department {
  return dto.make(dto.DepartmentSchema, {
    departmentId: department.id,
    departmentBase: department.base,
    departmentMemberCount: BigInt(allMembers(department).length),
  });
}
