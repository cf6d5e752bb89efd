import { closeHistory, history, redo, redoDepth, undo, undoDepth } from "prosemirror-history";
import { keymap } from "prosemirror-keymap";
import type { Node } from "prosemirror-model";
import { type Command, EditorState, Selection, type Transaction } from "prosemirror-state";
import { type DirectEditorProps, EditorView } from "prosemirror-view";
import { Listeners } from "~/base/listeners";
import { whenOnTop } from "~/widgets/navigator/when_on_top";
import { deleteBackward } from "./delete_backward";
import { richInputSchema } from "./schema";

const plugins = [history(), keymap({ "Mod-z": undo, "Mod-y": redo, "Mod-Shift-z": redo })];

function stateWith(content: readonly Node[] = []): EditorState {
  const doc = richInputSchema.node("doc", null, content);
  return EditorState.create({ doc, selection: Selection.atEnd(doc), plugins });
}

/** What a member is writing. Typing changes this and what it draws itself, and no view around it. */
export class RichInput {
  private state: EditorState;
  private view: EditorView | undefined;
  private readonly listeners = new Listeners<[isTyped: boolean]>();
  /** Tells of each change, and whether the member typed it or the app loaded or cleared it. */
  readonly listen = this.listeners.add;
  private readonly keyboardListeners = new Listeners();
  readonly listenToKeyboard = this.keyboardListeners.add;
  private withKeyboard = true;

  constructor(content?: readonly Node[]) {
    this.state = stateWith(content);
  }

  get doc(): Node {
    return this.state.doc;
  }

  get isEmpty(): boolean {
    return this.doc.content.size === 0;
  }

  get canUndo(): boolean {
    return undoDepth(this.state) > 0;
  }

  get canRedo(): boolean {
    return redoDepth(this.state) > 0;
  }

  /** Whether a phone shows its keyboard for this. Else something of ours stands in that place. */
  get usesKeyboard(): boolean {
    return this.withKeyboard;
  }

  set usesKeyboard(usesKeyboard: boolean) {
    if (usesKeyboard === this.withKeyboard) return;
    this.withKeyboard = usesKeyboard;
    this.keyboardTell();
    this.keyboardListeners.tell();
  }

  /** Draws it inside an element until the returned function is called. */
  mount(place: HTMLElement, props: Omit<DirectEditorProps, "state">): () => void {
    const view = new EditorView(place, {
      ...props,
      state: this.state,
      dispatchTransaction: (transaction) => this.apply(transaction),
    });
    this.view = view;
    this.keyboardTell();
    return () => {
      view.dom.blur(); // what leaves the page doesn't tell that the focus has left it
      this.view = undefined;
      view.destroy();
    };
  }

  /** Takes the place of all that was there, with the caret at the end and nothing to undo. */
  load(content: readonly Node[] = []): void {
    this.show(stateWith(content));
    this.listeners.tell(false);
  }

  /** Puts something where the caret is, in place of what is selected. */
  insert(...content: readonly Node[]): void {
    const { tr, selection } = this.state;
    this.apply(tr.replaceWith(selection.from, selection.to, content).scrollIntoView());
  }

  /** Mentions people where the caret is, in place of the "@" that asked for them. */
  mention(people: readonly Node[]): void {
    const { doc, selection } = this.state;
    const { from } = selection;
    if (from > 0 && doc.textBetween(from - 1, from) === "@") this.deleteBackward();
    this.insert(...people, richInputSchema.text(" "));
  }

  /** Deletes what is selected, or the one thing before the caret. */
  deleteBackward(): void {
    this.run(deleteBackward);
  }

  undo(): void {
    this.run(undo);
  }

  redo(): void {
    this.run(redo);
  }

  /** Deletes all of it, which can be undone: as a step by itself, however quickly it follows the last. */
  clear(): void {
    this.apply(closeHistory(this.state.tr.delete(0, this.doc.content.size)));
  }

  /** Brings the keyboard up, where there is one, or only the caret. */
  focus({ usesKeyboard = true } = {}): void {
    const { view } = this;
    if (!view) return;
    whenOnTop(view.dom, () => {
      this.usesKeyboard = usesKeyboard;
      // Or the browser goes on typing where the caret was when the page was covered.
      getSelection()?.removeAllRanges();
      view.focus();
      this.apply(this.state.tr.scrollIntoView());
    });
  }

  blur(): void {
    this.view?.dom.blur();
  }

  private keyboardTell(): void {
    if (this.view) this.view.dom.inputMode = this.withKeyboard ? "" : "none";
  }

  private run(command: Command): void {
    command(this.state, (transaction) => this.apply(transaction));
  }

  private apply(transaction: Transaction): void {
    this.show(this.state.apply(transaction));
    if (transaction.docChanged) this.listeners.tell(true);
  }

  private show(state: EditorState): void {
    this.state = state;
    this.view?.updateState(state);
  }
}
