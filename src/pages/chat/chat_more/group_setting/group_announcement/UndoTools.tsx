/*
 * Draws three buttons over a rich input that holds all the state itself. Each button is disabled
 * by a flag read from the input, and a tap calls the input, whose listeners then bring the flags
 * up to date here.
 */
import { useSyncExternalStore } from "react";
import { iconDelete, iconRedo, iconUndo } from "~/common/icons";
import { useTranslation } from "~/common/useTranslation";
import type { RichInput } from "~/widgets/rich_input/RichInput";
import { Tool } from "./Tool";

/** Take steps of the writing back, do them again, or begin anew. */
export function UndoTools({ input }: { input: RichInput }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_announcement_add");
  // React compares the flag by value, so a notice that leaves it as it was renders nothing. The
  // listen function is passed without its object and has to work that way.
  const canUndo = useSyncExternalStore(input.listen, () => input.canUndo);
  const canRedo = useSyncExternalStore(input.listen, () => input.canRedo);
  const isEmpty = useSyncExternalStore(input.listen, () => input.isEmpty);
  return (
    <>
      <Tool
        label={t("undo", "撤销")}
        icon={iconUndo}
        disabled={!canUndo}
        onTap={() => input.undo()}
      />
      <Tool
        label={t("redo", "重做")}
        icon={iconRedo}
        disabled={!canRedo}
        onTap={() => input.redo()}
      />
      <Tool
        label={t("clear", "清空")}
        icon={iconDelete}
        disabled={isEmpty}
        onTap={() => input.clear()}
      />
    </>
  );
}
