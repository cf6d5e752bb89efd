/*
 * Puts a ProseMirror editor for a `RichInput` on the page and lets React draw the emoji and
 * pictures in it. The input owns the text; the layout effect mounts a view of it and takes that
 * down again, so the text outlives the view. For each emoji or picture the editor makes a node
 * view with an empty span, which the component fills through a portal. Enter, "@" and focus go out
 * to the callbacks in the props.
 */
import { type Attrs, Fragment, Slice } from "prosemirror-model";
import type { EditorState } from "prosemirror-state";
import type { NodeViewConstructor } from "prosemirror-view";
import { type ReactNode, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { newClientId } from "~/base/id";
import { isInputMethodKey } from "~/base/input_method";
import { EmojiSpan } from "~/common/markup/EmojiSpan";
import { MediaPicture } from "~/common/msg_render/media/MediaPicture";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { currentState } from "~/store/store";
import type { PreparedImage } from "~/transfer/prepared";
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

/** Where a text with people, emoji and pictures in it is written. It grows with the text. */
export function RichTextInputView(props: RichTextInputViewProps) {
  const { input, label, onEnter, onAt, onFocusChange } = props;
  const place = useRef<HTMLDivElement>(null);
  const [embeds, setEmbeds] = useState<readonly Embed[]>([]);
  const enterKeyHint = onEnter ? "send" : "enter";

  // An effect event, so it calls the latest `onEnter` without mounting the editor again. True
  // tells ProseMirror that the key is dealt with; false leaves it to the other handlers, as with
  // an Enter that belongs to an input method.
  const takeKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.key !== "Enter" || isInputMethodKey(event)) return false;
    if (onEnter && !event.shiftKey) onEnter();
    else input.insert(newLine);
    return true;
  });
  const takeAt = useEffectEvent(() => onAt?.());
  const takeFocus = useEffectEvent((isFocused: boolean) => onFocusChange?.(isFocused));

  useLayoutEffect(() => {
    if (!place.current) return;
    const drawnBy =
      (draw: (attrs: Attrs) => ReactNode): NodeViewConstructor =>
      ({ attrs }) => {
        const dom = document.createElement("span");
        const embed = { key: newClientId(), dom, view: draw(attrs) };
        // Several node views can be made in one mount, so each adds itself to the latest list.
        setEmbeds((all) => [...all, embed]);
        const destroy = () => setEmbeds((all) => all.filter((each) => each !== embed));
        // What React draws inside the span must not be read back by ProseMirror as an edit.
        return { dom, destroy, ignoreMutation: () => true };
      };
    // The returned function is the effect's cleanup, so a new label or key hint mounts a new view
    // on the same text.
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
        emoji: drawnBy(({ emojiId, emojiName }) => (
          <EmojiSpan emojiId={emojiId} emojiName={emojiName} />
        )),
        picture: drawnBy(({ image }) => <WrittenPicture image={image} />),
      },
      transformPasted: ({ content }) =>
        new Slice(Fragment.from(pastedToContent(currentState(), content)), 0, 0),
      handleKeyDown: (_, event) => takeKey(event),
      handleTextInput: (view, _from, _to, text, insertion) => {
        if (text !== "@") return false;
        // The "@" goes into the text before `onAt` is told, since `RichInput.mention` looks for it
        // before the caret. True keeps ProseMirror from inserting it a second time.
        view.dispatch(insertion());
        takeAt();
        return true;
      },
      handleDOMEvents: {
        // A keyboard puts in several lines at once, for example from its own clipboard. The browser
        // would make elements of them, and the breaks would be lost.
        beforeinput: (_, event) => {
          // What can't be cancelled is left to the browser, or the text could come in twice.
          if (!event.cancelable || !event.data?.includes("\n")) return false;
          event.preventDefault();
          input.insert(richInputSchema.text(event.data));
          return true;
        },
        // A tap brings the keyboard back after `focus` was called without it.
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
      {embeds.map(({ key, dom, view }) => createPortal(view, dom, key))}
    </div>
  );
}

/** What we draw ourselves in the middle of the text. */
interface Embed {
  readonly key: string;
  readonly dom: HTMLElement;
  readonly view: ReactNode;
}

function WrittenPicture({ image }: { image: PreparedImage }) {
  const { t } = useTranslation("common.msg_inline");
  const record = dto.emptyOf(dto.FileImageSchema);
  return <MediaPicture image={record} prepared={image} longest={300} name={t("image", "[图片]")} />;
}
