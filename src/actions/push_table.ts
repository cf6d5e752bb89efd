/** What the server's notices change, by the kind of their content. A new one is a line here. */
import * as dto from "../dto";
import { msgsApplyDelete, msgsRecall } from "../store/msg_status";
import { msgUpsertMany } from "../store/msg_upsert";
import type { VamuxContext } from "../store/records";

type Body = Extract<dto.MsgContent["body"], { case: string }>;
type ContentOf<Kind> = Extract<Body, { case: Kind }>["value"];

type PushReducers = {
  readonly [Kind in Body["case"]]?: (
    state: VamuxContext,
    content: ContentOf<Kind>,
    notice: dto.Msg,
  ) => VamuxContext;
};
type PushEffects = {
  readonly [Kind in Body["case"]]?: (content: ContentOf<Kind>, notice: dto.Msg) => void;
};

/** They change the state and do nothing else: many of them may make one new state together. */
export const pushReducerTable: PushReducers = {
  updateRecall: (state, { msgIdList }) => msgsRecall(state, msgIdList),
  updateDelete: (state, { msgIdList }, { msgBase }) =>
    msgsApplyDelete(state, msgBase.chatId, msgIdList),
  updatePropRead: (state, { itemList }) =>
    msgUpsertMany(
      state,
      itemList.map(({ msgId, msgPropRead }) => [msgId, { msgPropRead }]),
    ),
  updatePropPin: (state, { itemList }) =>
    msgUpsertMany(
      state,
      itemList.map(({ msgId, msgPropPin }) => [msgId, { msgPropPin }]),
    ),
  updatePropReaction: (state, { itemList }) =>
    msgUpsertMany(
      state,
      itemList.map(({ msgId, msgPropReaction }) => [msgId, { msgPropReaction }]),
    ),
};

/** What happens besides, once the state is set: actions, pages, timers. */
export const pushEffectTable: PushEffects = {};

const kinds = new Map(
  dto.MsgContentSchema.fields.flatMap((field) =>
    field.oneof && field.fieldKind === "message"
      ? [[field.number as dto.MsgType, { name: field.localName, schema: field.message }]]
      : [],
  ),
);

type Reducer = (state: VamuxContext, content: unknown, notice: dto.Msg) => VamuxContext;
type Effect = (content: unknown, notice: dto.Msg) => void;

/** The change that a message makes besides being there; nothing for one that only says something. */
export function pushReducerOf(
  notice: dto.Msg,
): ((state: VamuxContext) => VamuxContext) | undefined {
  const reduce = entryFor(pushReducerTable, notice) as Reducer | undefined;
  return reduce && ((state) => reduce(state, contentOf(notice), notice));
}

export function pushEffectRun(notice: dto.Msg): void {
  (entryFor(pushEffectTable, notice) as Effect | undefined)?.(contentOf(notice), notice);
}

function entryFor(table: PushReducers | PushEffects, { msgBase }: dto.Msg): unknown {
  const kind = kinds.get(msgBase.msgType);
  return kind && table[kind.name as Body["case"]];
}

/** The type says what a notice is, also when it has nothing more to tell. */
function contentOf({ msgBase, msgContent }: dto.Msg): unknown {
  const kind = kinds.get(msgBase.msgType);
  if (msgContent.body.case === kind?.name) return msgContent.body.value;
  return kind && dto.emptyOf(kind.schema);
}
