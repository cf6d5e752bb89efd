/*
 * Shows the chosen ones as a row of avatars that scrolls sideways, or a hint in the same bar while
 * there are none. The list comes from the shared controller, so a choice in any row appears here,
 * and a tap on a chip goes back to that controller. The arrow opens the page that lists them with
 * their names.
 */
import { useLayoutEffect, useRef } from "react";
import { nav } from "~/base/nav";
import { IconButton } from "~/common/IconButton";
import { iconRightArrow } from "~/common/icons";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useStrayTap } from "~/common/useStrayTap";
import { useTranslation } from "~/common/useTranslation";
import { ItemAvatar } from "~/widgets/item_cell/ItemAvatar";
import { type ChatSelectorItem, itemKey } from "~/widgets/item_cell/item";
import { itemFacts } from "~/widgets/item_cell/item_facts";
import styles from "./ChatSelectorSelectedBar.module.css";
import { useChatSelector } from "./chat_selector_controller";

/**
 * The chosen ones in the order in which they were chosen. Its place is kept from the start, or the rows
 * below would move after the first tap on one of them.
 */
export function ChatSelectorSelectedBar() {
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { options, chosen } = useChatSelector();
  const strayTap = useStrayTap(chosen);
  const chips = useRef<HTMLDivElement>(null);
  // The length at the last change, to tell an added chip from a removed one. It starts with the
  // present length, so chips that are there at the start cause no scrolling.
  const count = useRef(chosen.length);
  // Runs once the new chip is in the page, so `scrollWidth` already includes it. Going from 2 to 3
  // scrolls to the end; going from 3 to 2 leaves the place as it is. With none chosen there is no
  // element, hence the fallbacks.
  useLayoutEffect(() => {
    const { scrollWidth: left = 0 } = chips.current ?? {};
    if (chosen.length > count.current) chips.current?.scrollTo({ left, behavior: "smooth" });
    count.current = chosen.length;
  }, [chosen]);

  if (chosen.length === 0) {
    return (
      <p className={styles.bar}>
        {options.selectedEmptyText || t("empty_selected_detail", "已选列表为空")}
      </p>
    );
  }
  return (
    <div className={styles.bar}>
      <div ref={chips} className={styles.chips} {...strayTap}>
        {chosen.map((item) => (
          <Chip key={itemKey(item)} item={item} />
        ))}
      </div>
      <IconButton
        className={styles.all}
        icon={iconRightArrow}
        size={18}
        label={t("selected", "已选择")}
        onTap={() => nav.push("/common/chat_selector/selected")}
      />
    </div>
  );
}

/** A tap takes it back. */
function Chip({ item }: { item: ChatSelectorItem }) {
  const { controller } = useChatSelector();
  // An avatar has no text, so the name serves as the label of the button.
  const name = useStoreSelector((state) => itemFacts(state, item).name, [item.type, item.id]);
  return (
    <button
      type="button"
      className={styles.chip}
      aria-label={name}
      onClick={() => controller.choose(item)}
    >
      <ItemAvatar item={item} size={scaledFontSize(36)} />
    </button>
  );
}
