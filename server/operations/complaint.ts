/*
 * Offers the reasons for a complaint about a chat and passes a complaint on without storing it.
 */
import type { Operations } from "../operation";

/**
 * The keys are the reasons and the lists their finer choices, shown in the order written here; the
 * last reason has none.
 */
const reasons = {
  骚扰信息: ["广告", "频繁打扰", "恶意拉群"],
  违法内容: ["赌博", "诈骗", "色情"],
  侵犯权益: ["泄露隐私", "冒充他人", "侵犯知识产权"],
  其他: [],
};

export const complaintOperations = {
  chatComplainOptionListGet: () => ({
    optionList: Object.entries(reasons).map(([complainReason, complainSpecificReasonList]) => ({
      complainReason,
      complainSpecificReasonList,
    })),
  }),

  /** Nobody here would look into it: it is taken and shown on the terminal. */
  chatComplain({ world, me }, { chatId, complain }) {
    // The chat is looked up through the caller's membership, not among all chats.
    const { chat } = world.membership(me, chatId);
    const { complainReason, complainSpecificReason } = complain.chatComplainBase;
    // Reads like "会话 c1：骚扰信息 广告" for a chat with the id c1.
    world.outside.deliver("举报", `会话 ${chat.id}：${complainReason} ${complainSpecificReason}`);
    return {};
  },
} satisfies Operations;
