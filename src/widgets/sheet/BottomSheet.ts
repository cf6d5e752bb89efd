/** Stands here until all who know it by this path have moved on. */
export * from "~/common/sheet/BottomSheet";
