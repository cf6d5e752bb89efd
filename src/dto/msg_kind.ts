/** Kinds of messages go by the name of what they hold: "text", "groupMemberJoin". */
import { emptyOf } from "./message";
import { type MsgBase, type MsgContent, MsgContentSchema, MsgType } from "./schema_pb";

export type MsgBody = Extract<MsgContent["body"], { case: string }>;
export type MsgContents = { readonly [Body in MsgBody as Body["case"]]: Body["value"] };
export type MsgKind = keyof MsgContents;

const kinds = new Map(
  MsgContentSchema.fields.flatMap((field) =>
    field.oneof && field.fieldKind === "message"
      ? [[field.number as MsgType, { name: field.localName, schema: field.message }]]
      : [],
  ),
);

export function msgTypeOf(kind: MsgKind | undefined): MsgType {
  return kind ? MsgContentSchema.field[kind].number : MsgType.UNKNOWN_MSG;
}

/** Whatever has the two: a message as it is pushed, stored or forwarded. */
export interface SomeMsg {
  readonly msgBase?: MsgBase;
  readonly msgContent?: MsgContent;
}

/**
 * What a message holds. Its type says what that is, also when it has nothing more to tell; nothing for a
 * type that is new to us.
 */
export function msgBodyOf({ msgBase, msgContent }: SomeMsg): MsgBody | undefined {
  const kind = msgBase && kinds.get(msgBase.msgType);
  if (!kind) return undefined;
  if (msgContent?.body.case === kind.name) return msgContent.body;
  return { case: kind.name, value: emptyOf(kind.schema) } as MsgBody;
}
