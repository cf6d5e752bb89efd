import { SetChatLocalDraftAction } from "~/actions/messages/chat_draft";
import { EditingMsgUpdateAction } from "~/actions/messages/message_page";
import { MsgSendAction } from "~/actions/messages/msg_send";
import { TypingAction } from "~/actions/messages/typing";
import { Listeners } from "~/base/listeners";
import { sameValue } from "~/base/value";
import * as dto from "~/dto";
import { platform } from "~/platform";
import { getChat } from "~/store/entries/lookup";
import { msgTextOf } from "~/store/messages/mention";
import { UiEditingMsg, UiMsg, type VamuxContext } from "~/store/records";
import { currentState, emit } from "~/store/store";
import { storeEffect } from "~/store/store_effect";
import { documentToMsgText, mentionNode, msgTextToContent } from "~/widgets/rich_input/msg_text";
import { RichInput } from "~/widgets/rich_input/RichInput";
import { richInputSchema } from "~/widgets/rich_input/schema";

/** So long after the last key the draft is kept. */
const PAUSE_MS = 500;

/** What is being written in a chat: a text, and the message that it answers. */
export class ComposerDraft {
  readonly input: RichInput;
  private answered: string | undefined;
  /** What the store has of it. */
  private kept: UiMsg | undefined;
  private readonly listeners = new Listeners();
  /** Tells when another message is answered. */
  readonly listen = this.listeners.add;
  private pause: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly chatId: string) {
    this.kept = draftOf(currentState(), chatId);
    this.input = new RichInput(this.keptContent());
    this.answered = this.kept?.msgPropReply?.replyMsgId;
  }

  get replyMsgId(): string | undefined {
    return this.answered;
  }

  /**
   * Keeps the draft, lets the other one know of the typing and does what other views ask, until the
   * returned function is called.
   */
  open(): () => void {
    const { chatId } = this;
    const ends = [
      this.input.listen((isTyped) => {
        this.saveSoon();
        emit(new TypingAction({ chatId, isTyping: isTyped }));
      }),
      platform.listenToForeground((inForeground) => {
        if (!inForeground) this.save();
      }),
      platform.listenToLeaving(() => this.save()),
      storeEffect(
        (state) => editingMsgOf(state, chatId),
        (asked) => {
          if (asked) this.take(asked);
        },
      ),
      storeEffect(
        (state) => draftOf(state, chatId),
        (draft) => this.follow(draft),
      ),
    ];
    return () => {
      for (const end of ends) end();
      this.save();
      emit(new TypingAction({ chatId, isTyping: false }));
    };
  }

  answer(msgId: string | undefined): void {
    if (msgId === this.answered) return;
    this.answered = msgId;
    this.saveSoon();
    this.listeners.tell();
  }

  /** Blanks alone are nothing to send. */
  send(): void {
    const text = documentToMsgText(currentState(), this.input.doc);
    if (!text) return;
    const value = dto.change(text, { content: text.content.trim() });
    emit(
      new MsgSendAction({
        target: this.chatId,
        msgType: dto.MsgType.TEXT,
        msgContent: dto.make(dto.MsgContentSchema, { body: { case: "text", value } }),
        replyMsgId: this.answered,
        onQueued: () => {
          this.input.load();
          this.answer(undefined);
          this.save();
        },
      }),
    );
  }

  private take({ msgContent, replyMsgId, mentionUserId }: UiEditingMsg): void {
    const { input, chatId } = this;
    const text = msgTextOf(new UiMsg({ msgContent }));
    if (text) this.takeBack(text);
    if (replyMsgId) this.answer(replyMsgId);
    if (mentionUserId) {
      input.mention([mentionNode(currentState(), chatId, mentionUserId, { isInChat: true })]);
    }
    emit(new EditingMsgUpdateAction({ update: () => nothingAsked }));
    input.focus();
  }

  /** What is being written already stays above it. A second tap changes nothing. */
  private takeBack(text: dto.MsgText): void {
    const { doc, isEmpty } = this.input;
    const written = documentToMsgText(currentState(), doc)?.content ?? "";
    if (written.endsWith(text.content)) return;
    const above = isEmpty ? [] : [...doc.children, richInputSchema.text("\n")];
    this.input.load([...above, ...msgTextToContent(currentState(), text, this.chatId)]);
  }

  /** Another window of the app has changed or sent it. Whoever is writing here sees that at the next pause. */
  private follow(draft: UiMsg | undefined): void {
    if (draft === this.kept || this.pause !== undefined) return;
    this.kept = draft;
    this.input.load(this.keptContent());
    this.answer(draft?.msgPropReply?.replyMsgId);
    this.pauseEnd();
  }

  private keptContent() {
    const text = msgTextOf(this.kept);
    return text && msgTextToContent(currentState(), text, this.chatId);
  }

  private saveSoon(): void {
    clearTimeout(this.pause);
    this.pause = setTimeout(() => this.save(), PAUSE_MS);
  }

  /** Nothing happens when nothing has changed, so that one who has long left overwrites nobody. */
  private save(): void {
    if (this.pause === undefined) return;
    this.pauseEnd();
    const { chatId, answered: replyMsgId, kept: before } = this;
    const text = documentToMsgText(currentState(), this.input.doc);
    emit(new SetChatLocalDraftAction({ chatId, text, replyMsgId, before }));
    const kept = draftOf(currentState(), chatId);
    if (sameValue(msgTextOf(kept), text)) this.kept = kept;
    else this.follow(kept);
  }

  private pauseEnd(): void {
    clearTimeout(this.pause);
    this.pause = undefined;
  }
}

const draftOf = (state: VamuxContext, chatId: string) => getChat(state, chatId)?.localDraft;

const nothingAsked = new UiEditingMsg();

/** Another chat may have been opened already, and asked for something of its own. */
function editingMsgOf({ uiMessagePage }: VamuxContext, chatId: string) {
  const { currentChatId, editingMsg } = uiMessagePage;
  const isAsked = currentChatId === chatId && !sameValue(editingMsg, nothingAsked);
  return isAsked ? editingMsg : undefined;
}
