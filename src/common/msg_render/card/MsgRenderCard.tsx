/*
 * Draws a card in three parts: a coloured title, an optional text and an optional row of buttons.
 * The title goes into the head of a MsgCard, and the rest into its content. The text isn't drawn
 * here but given to MsgRenderText, wrapped as a text message.
 */
import { MsgCard } from "~/common/msg_render/MsgCard";
import type { MsgContentProps } from "~/common/msg_render/render_options";
import { MsgRenderText } from "~/common/msg_render/text/MsgRenderText";
import { UnsupportedText } from "~/common/msg_render/UnsupportedText";
import { TextLines } from "~/common/TextLines";
import { useLanguageTag } from "~/common/useTranslation";
import * as dto from "~/dto";
import { cardTitle } from "~/store/entries/display_name";
import { isCardKnown } from "~/store/messages/msg_kinds";
import { CardButton } from "./CardButton";
import { cardButtonAlignment, cardTagColors } from "./card_style";
import styles from "./MsgRenderCard.module.css";

/** A title on a coloured ground, a text, and buttons that lead elsewhere: what other programs send. */
export function MsgRenderCard({ content, msg, options }: MsgContentProps<"card">) {
  const languageTag = useLanguageTag();
  // Has to come before `content.v1` is taken apart, since a card of another make needn't have
  // these fields.
  if (!isCardKnown(content)) return <UnsupportedText msg={msg} options={options} />;

  const { header, body, footer } = content.v1;
  // Falls back only when the language has no entry. An entry with empty content is kept, and the
  // text is then left out.
  const text = body.msgTextI18n[languageTag] ?? body.msgText;
  const title = (
    <h3 className={styles.title} style={cardTagColors(header.template)}>
      <TextLines maxLines={2}>{cardTitle(header)}</TextLines>
    </h3>
  );
  // MsgRenderText gets a message changed to type TEXT with the card's text as its body, on an
  // empty base if there was none. `isSentByMyself` is false there, so that the text looks the same
  // to the sender as to others.
  return (
    <MsgCard options={options} head={title}>
      {text.content && (
        <MsgRenderText
          msg={msg.with({
            msgBase: dto.change(msg.msgBase ?? dto.emptyOf(dto.MsgBaseSchema), {
              msgType: dto.MsgType.TEXT,
            }),
            msgContent: dto.make(dto.MsgContentSchema, { body: { case: "text", value: text } }),
          })}
          options={options.with({ isSentByMyself: false })}
        />
      )}
      {footer.buttonList.length > 0 && (
        <div
          className={styles.buttons}
          style={{ justifyContent: cardButtonAlignment(footer.buttonAlign) }}
        >
          {footer.buttonList.map((button, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of a card don't move
            <CardButton key={index} button={button} />
          ))}
        </div>
      )}
    </MsgCard>
  );
}
