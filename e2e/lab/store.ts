export * from "~/store/entity_cache";
export * from "~/store/entries/lookup";
export * from "~/store/event_bus";
export * from "~/store/me/settings";
export * from "~/store/records";
export * from "~/store/records/enums";
export * from "~/store/selection";
export * from "~/store/store";
