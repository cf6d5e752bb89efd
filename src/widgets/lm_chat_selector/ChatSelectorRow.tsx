/*
 * Draws one row of the selector and decides what a tap on it does. The store and the options tell
 * whether the item is already taken or refused, and the controller's chosen ones whether it is
 * ticked. From these, a tap enters a department, explains a refusal in a toast or passes the item
 * to `controller.choose`.
 */
import { showInfoToast } from "~/base/toast";
import { IconButton } from "~/common/IconButton";
import { iconRightArrow } from "~/common/icons";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type { VamuxContext } from "~/store/records";
import { CheckMark } from "~/widgets/CheckMark";
import { ItemCell, type ItemCellProps } from "~/widgets/item_cell/ItemCell";
import { type ChatSelectorItem, hasItem } from "~/widgets/item_cell/item";
import { TapRow } from "~/widgets/TapRow";
import styles from "./ChatSelectorRow.module.css";
import type { ChatSelectorOptions } from "./chat_select";
import { useChatSelector } from "./chat_selector_controller";
import { isItemTaken, itemRefusal } from "./item_refusal";

interface ChatSelectorRowProps extends ItemCellProps {
  /** Leads on to what is inside, without choosing it. */
  readonly onEnter?: () => void;
}

/** Someone or something to choose, in any list of the selector. */
export function ChatSelectorRow({ onEnter, ...cell }: ChatSelectorRowProps) {
  const { item } = cell;
  const { t } = useTranslation("widgets.lm_chat_selector");
  const { controller, options, multiple, chosen } = useChatSelector();
  // If the selector yields nothing, the row counts as neither taken nor refused.
  const { isTaken = false, refusal } =
    useStoreSelector((state) => rowVm(state, item, options), [item.type, item.id, options]) ?? {};

  // A department among people is only the way to those in it.
  const isWay = refusal === "otherKind" && onEnter !== undefined;
  // One text for each refusal. Those with an empty text bring no toast.
  const texts = {
    otherKind: "",
    inside: t("is_inside", "该成员已在该聊天内"),
    noCollaboration: options.noPermissionText ?? t("common.no_permission", "无权限"),
    noRtc: t("no_rtc_permission", "该用户没有视频会议权限"),
    noManager: t("lack_of_authority", "没有管理权限"),
    notMember: "",
  };
  const tap = () => {
    // Comes first because a way carries the refusal `otherKind` as well, and would otherwise end
    // in the next branch without doing anything.
    if (isWay) onEnter();
    else if (refusal) {
      if (texts[refusal]) showInfoToast(texts[refusal]);
    } else if (!isTaken) controller.choose(item);
  };
  const hasMark = multiple && !isWay;
  // A taken item is ticked even if it is not among `chosen`, and a tap does not pass it to the
  // controller.
  const checked = isTaken || hasItem(chosen, item);
  return (
    <TapRow
      checked={hasMark ? checked : undefined}
      disabled={!isWay && (isTaken || refusal !== undefined)}
      onTap={tap}
      buttons={
        onEnter && (
          <IconButton
            className={styles.enter}
            icon={iconRightArrow}
            size={18}
            label={t("enter", "下级")}
            onTap={onEnter}
          />
        )
      }
    >
      {hasMark && <CheckMark checked={checked} />}
      <ItemCell {...cell} />
    </TapRow>
  );
}

function rowVm(state: VamuxContext, item: ChatSelectorItem, options: ChatSelectorOptions) {
  return { isTaken: isItemTaken(state, item, options), refusal: itemRefusal(state, item, options) };
}
