/*
 * Offers a text field and a row of colours for a drawn picture. Both values belong to the parent,
 * which gets each change through a callback. The text is cut to what fits on the picture, except
 * while an input method is still composing it.
 */
import { useRef } from "react";
import { iconCheck } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import { TextField } from "~/widgets/field/TextField";
import { groupTextAvatarColors } from "~/widgets/group_create/avatar_drawing";
import { avatarTextCut } from "./avatar_text";
import styles from "./group_avatar.module.css";

interface AvatarTextProps {
  /** What stands in the field. */
  readonly typed: string;
  readonly color: string;
  readonly onText: (text: string) => void;
  readonly onColor: (color: string) => void;
}

/** A short text in a colour. */
export function AvatarText({ typed, color, onText, onColor }: AvatarTextProps) {
  const { t } = useTranslation(
    "pages.chat.chat_more.group_setting.group_avatar_edit.group_text_avatar",
  );
  // A ref and not state, because the next change has to see it at once and nothing drawn depends
  // on it.
  const isComposing = useRef(false);
  const change = (text: string) => {
    // What is still being composed may be longer than what it becomes.
    onText(isComposing.current ? text : avatarTextCut(text));
  };
  return (
    <>
      <h2 className={styles.caption}>{t("custom_text", "自定义文字")}</h2>
      <TextField
        value={typed}
        placeholder={t("custom_text_tips", "输入头像的文字")}
        onChanged={change}
        onCompositionStart={() => {
          isComposing.current = true;
        }}
        onCompositionEnd={({ currentTarget }) => {
          // The flag has to fall before the change is reported, or the finished text would go out
          // uncut. Typed as "ABCDEFGHI", it now becomes "ABCDEFGH".
          isComposing.current = false;
          change(currentTarget.value);
        }}
      />
      <h2 className={styles.caption}>{t("avatar_color", "头像颜色")}</h2>
      <div className={styles.colors}>
        {groupTextAvatarColors.map((each) => (
          <button
            key={each}
            type="button"
            className={styles.color}
            aria-label={each}
            aria-pressed={each === color}
            onClick={() => onColor(each)}
          >
            <span style={{ background: each }}>
              {each === color && <LmIcon icon={iconCheck} size={20} />}
            </span>
          </button>
        ))}
      </div>
    </>
  );
}
