/*
 * Lines up three quotes: with a close button, without, and unknown.
 */
import { row } from "~/gallery/arrange";
import { MessageReply } from "./MessageReply";

export const piece = row(
  <MessageReply msgId="talk-5" onClose={() => {}} />,
  <MessageReply msgId="talk-10" />,
  <MessageReply msgId="unknown" />,
);
