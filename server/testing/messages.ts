import * as dto from "~/dto";
import type { MsgBody } from "../world/msg";

/** The part of a `msgSend` that makes it a text. */
export const textMsg = (content: string) =>
  ({
    msgType: dto.MsgType.TEXT,
    msgContent: { body: { case: "text", value: { content } } },
  }) as const;

/** The same for all other kinds. */
export const msgWith = (body: MsgBody) => ({
  msgType: dto.msgTypeOf(body.case),
  msgContent: { body },
});

export function textOfMsg({ msgContent }: Pick<dto.Msg, "msgContent">): string | undefined {
  return msgContent.body.case === "text" ? msgContent.body.value.content : undefined;
}
