/** The protocol. Import it as a namespace: `File`, `Request` and others are browser names too. */
export * from "./message";
export * from "./msg_kind";
export * from "./schema_pb";
