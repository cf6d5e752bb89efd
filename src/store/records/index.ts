export * from "./call";
export * from "./chat";
export * from "./context";
export * from "./directory";
export * from "./drive";
export * from "./message_page";
export * from "./msg";
export * from "./profile";
