export * from "../../src/base/clock";
export * from "../../src/base/debouncer";
export * from "../../src/base/digest";
export * from "../../src/base/id";
export * from "../../src/base/log";
export * from "../../src/base/nav";
export * from "../../src/base/record";
export * from "../../src/base/value";
