/*
 * Draws one button of a card and opens its link on a tap. The label is the one for the current
 * language; a missing or empty translation falls back to `buttonText`.
 */
import { openUrl } from "~/actions/open_url";
import { linkAddress } from "~/base/link_address";
import { TextLines } from "~/common/TextLines";
import { useLanguageTag } from "~/common/useTranslation";
import type * as dto from "~/dto";
import styles from "./CardButton.module.css";
import { cardButtonStyleOf } from "./card_style";

/** Opens a link, the one made for phones where it can be opened. */
export function CardButton({ button }: { button: dto.MsgCard_V1_Button }) {
  const languageTag = useLanguageTag();
  const { kind, isDanger } = cardButtonStyleOf(button.template);
  // The phone's link is used only if `linkAddress` accepts it, and `url` otherwise.
  const { androidUrl, url } = button.link;
  return (
    <button
      type="button"
      className={styles[kind]}
      data-danger={isDanger || undefined}
      onClick={() => openUrl(linkAddress(androidUrl) ? androidUrl : url)}
    >
      <TextLines maxLines={1}>{button.buttonTextI18n[languageTag] || button.buttonText}</TextLines>
    </button>
  );
}
