export * from "../../src/api";
export * from "../../src/api/login_info";
export * from "../../src/api/secure_storage";
