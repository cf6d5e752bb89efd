/** What a test finds in `lab`. A room joins with a line here, a file of a room in the room's list. */

export * as dto from "~/dto";
export { platform } from "~/platform";
export * as actions from "./actions";
export * as api from "./api";
export * as base from "./base";
export * as bigOrganisation from "./big_organisation";
export * as calls from "./calls";
export * as member from "./member";
export * as screens from "./screens";
export * as session from "./session";
export * as store from "./store";
export * as transfer from "./transfer";
