import * as dto from "~/dto";

/** The part of a `msgSend` that makes it a text. */
export const textMsg = (content: string) =>
  ({
    msgType: dto.MsgType.TEXT,
    msgContent: { body: { case: "text", value: { content } } },
  }) as const;

export function textOfMsg({ msgContent }: dto.Msg): string | undefined {
  return msgContent.body.case === "text" ? msgContent.body.value.content : undefined;
}
