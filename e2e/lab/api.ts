export * from "~/api";
export * from "~/api/login_info";
export * from "~/api/secure_storage";
