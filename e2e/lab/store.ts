export * from "../../src/store/entity_cache";
export * from "../../src/store/enums";
export * from "../../src/store/event_bus";
export * from "../../src/store/lookup";
export * from "../../src/store/records";
export * from "../../src/store/selection";
export * from "../../src/store/settings";
export * from "../../src/store/store";
