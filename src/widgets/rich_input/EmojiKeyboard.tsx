/*
 * Draws a grid of emoji and a delete button that both work on the given `RichInput`. A tap on an
 * emoji inserts it at the caret and then reports its use to the store; the button is disabled
 * while the input is empty. The full list follows the store, while the recent ones are read once,
 * at the first render.
 */
import { memo, useCallback, useEffect, useState, useSyncExternalStore } from "react";
import { EmojiInfoLoadAction, EmojiUseAction } from "~/actions/messages/emoji";
import { IconButton } from "~/common/IconButton";
import { iconBackspace } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { currentState, emit } from "~/store/store";
import { LmEmojiGridView } from "~/widgets/LmEmojiGridView";
import styles from "./EmojiKeyboard.module.css";
import { emojiNode } from "./msg_text";
import type { RichInput } from "./RichInput";

/** Writes emoji into a text, and deletes what is before the caret. */
export const EmojiKeyboard = memo(function EmojiKeyboard({ input }: { input: RichInput }) {
  const { t } = useTranslation("widgets.emoji_keyboard");
  const emojiIds = useStoreSelector((state) => state.emoji.initIdList) ?? [];
  // They keep their places under the finger while this is open.
  const [recentIds] = useState(() => currentState().profile.userEmojiInfo?.emojiRecentUsedIdList);
  useEffect(() => emit(new EmojiInfoLoadAction()), []); // another phone may have used some
  // The snapshot is a boolean, so typing draws this again only when the text becomes empty or
  // stops being so.
  const isEmpty = useSyncExternalStore(input.listen, () => input.isEmpty);
  const write = useCallback(
    (emojiId: string) => {
      // Reads the store at the tap, so `write` needn't change with the state.
      input.insert(emojiNode(currentState(), emojiId));
      emit(new EmojiUseAction({ emojiId }));
    },
    [input],
  );
  return (
    <div className={styles.keyboard}>
      <LmEmojiGridView
        emojiIds={emojiIds}
        recentIds={recentIds}
        showTitles
        onTap={write}
        end={<div className={styles.end} />}
      />
      <IconButton
        className={styles.delete}
        icon={iconBackspace}
        size={scaledFontSize(24)}
        label={t("common.delete", "删除")}
        disabled={isEmpty}
        onTap={() => input.deleteBackward()}
      />
    </div>
  );
});
