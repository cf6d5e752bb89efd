import { Fragment, Slice } from "prosemirror-model";
import type { EditorState } from "prosemirror-state";
import { useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { newClientId } from "~/base/id";
import { EmojiSpan } from "~/common/markup/EmojiSpan";
import { currentState } from "~/store/store";
import { pastedToContent } from "./msg_text";
import type { RichInput } from "./RichInput";
import styles from "./RichTextInputView.module.css";
import { richInputSchema } from "./schema";

const newLine = richInputSchema.text("\n");

interface RichTextInputViewProps {
  readonly input: RichInput;
  /** Says what the text is for, and stands there while there is none. */
  readonly label: string;
  /** What Enter does instead of beginning a new line. With Shift it begins one all the same. */
  readonly onEnter?: () => void;
  /** "@" was typed. */
  readonly onAt?: () => void;
  readonly onFocusChange?: (isFocused: boolean) => void;
}

/** Where a text with people and emoji in it is written. It grows with the text. */
export function RichTextInputView(props: RichTextInputViewProps) {
  const { input, label, onEnter, onAt, onFocusChange } = props;
  const place = useRef<HTMLDivElement>(null);
  const [emoji, setEmoji] = useState<readonly EmojiPlace[]>([]);
  const enterKeyHint = onEnter ? "send" : "enter";

  const takeKey = useEffectEvent(({ key, shiftKey, isComposing }: KeyboardEvent) => {
    if (key !== "Enter" || isComposing) return false;
    if (onEnter && !shiftKey) onEnter();
    else input.insert(newLine);
    return true;
  });
  const takeAt = useEffectEvent(() => onAt?.());
  const takeFocus = useEffectEvent((isFocused: boolean) => onFocusChange?.(isFocused));

  useLayoutEffect(() => {
    if (!place.current) return;
    return input.mount(place.current, {
      attributes: ({ doc }: EditorState) => ({
        class: `${styles.text} ${doc.content.size > 0 ? "" : styles.empty}`,
        role: "textbox",
        "aria-multiline": "true",
        "aria-label": label,
        "aria-placeholder": label,
        autocapitalize: "sentences",
        enterkeyhint: enterKeyHint,
      }),
      nodeViews: {
        emoji: ({ attrs }) => {
          const dom = document.createElement("span");
          const { emojiId, emojiName } = attrs;
          setEmoji((places) => [...places, { key: newClientId(), dom, emojiId, emojiName }]);
          const destroy = () => setEmoji((places) => places.filter((place) => place.dom !== dom));
          return { dom, destroy, ignoreMutation: () => true };
        },
      },
      transformPasted: ({ content }) =>
        new Slice(Fragment.from(pastedToContent(currentState(), content)), 0, 0),
      handleKeyDown: (_, event) => takeKey(event),
      handleTextInput: (view, _from, _to, text, insertion) => {
        if (text !== "@") return false;
        view.dispatch(insertion());
        takeAt();
        return true;
      },
      handleDOMEvents: {
        // A keyboard puts in several lines at once, for example from its own clipboard. The browser
        // would make elements of them, and the breaks would be lost.
        beforeinput: (_, event) => {
          if (!event.cancelable || !event.data?.includes("\n")) return false;
          event.preventDefault();
          input.insert(richInputSchema.text(event.data));
          return true;
        },
        click: () => {
          input.usesKeyboard = true;
        },
        focus: () => takeFocus(true),
        blur: () => takeFocus(false),
      },
    });
  }, [input, label, enterKeyHint]);

  return (
    <div ref={place} className={styles.place}>
      {emoji.map(({ key, dom, emojiId, emojiName }) =>
        createPortal(<EmojiSpan emojiId={emojiId} emojiName={emojiName} />, dom, key),
      )}
    </div>
  );
}

/** An emoji's place in the text, where its picture is drawn. */
interface EmojiPlace {
  readonly key: string;
  readonly dom: HTMLElement;
  readonly emojiId: string;
  readonly emojiName: string;
}
