import { Schema } from "prosemirror-model";

/**
 * Text with people, emoji and pictures in it. The document holds it directly, without paragraphs, so a position
 * is a count of characters and embeds. As "code" it takes whatever is pasted or dropped as plain text.
 */
export const richInputSchema = new Schema({
  nodes: {
    doc: { content: "inline*", code: true },
    text: { group: "inline" },
    mention: {
      group: "inline",
      inline: true,
      selectable: false,
      attrs: { userId: {}, userName: { default: "" }, isInChat: { default: false } },
      toDOM: ({ attrs }) => [
        "span",
        { "data-mention": attrs.isInChat ? "inside" : "outside" },
        `@${attrs.userName}`,
      ],
      leafText: ({ attrs }) => `@${attrs.userName}`,
    },
    emoji: {
      group: "inline",
      inline: true,
      selectable: false,
      attrs: { emojiId: {}, emojiName: { default: "" } },
      toDOM: ({ attrs }) => ["span", `[${attrs.emojiName}]`],
      leafText: ({ attrs }) => `[${attrs.emojiName}]`,
    },
    /** `image` is a `PreparedImage`. */
    picture: {
      group: "inline",
      inline: true,
      selectable: false,
      attrs: { image: {} },
      toDOM: () => ["span"],
    },
  },
});
