export * from "../../src/actions";
export * from "../../src/actions/client_init";
export * from "../../src/actions/device";
export * from "../../src/actions/logout";
export * from "../../src/actions/records";
export * from "../../src/actions/settings";
export * from "../../src/actions/user";
