import type { ReactNode } from "react";
import { HighlightTextView } from "~/common/HighlightTextView";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { ChatTagBadges } from "~/widgets/lm_tag_badges/ChatTagBadges";
import { TagBadge } from "~/widgets/lm_tag_badges/TagBadge";
import { UserTagBadgesSelector } from "~/widgets/lm_tag_badges/UserTagBadgesSelector";
import { NameLines } from "~/widgets/NameLines";
import { ItemAvatar } from "./ItemAvatar";
import styles from "./ItemCell.module.css";
import type { ChatSelectorItem } from "./item";
import { itemFacts } from "./item_facts";

export interface ItemCellProps {
  readonly item: ChatSelectorItem;
  /** The chat among whose members one chooses: there people have aliases and roles. */
  readonly inChat?: string;
  /** The name, with what was searched for marked. */
  readonly highlight?: dto.HighlightText;
  /** Below the name. Without it people have their department there. */
  readonly detail?: ReactNode;
  /** Says also of an empty group or department how many are in there: "(0)". */
  readonly isAlwaysCounted?: boolean;
  /** Says of someone that a file or folder is theirs. */
  readonly isFileOwner?: boolean;
}

/** Someone or something to choose: the picture, the name with its badges, and a line below. */
export function ItemCell(props: ItemCellProps) {
  const { item, inChat, highlight, detail, isAlwaysCounted = false, isFileOwner } = props;
  const { t } = useTranslation("pages.home.drive.widgets.department_item");
  const facts = useStoreSelector(
    (state) => itemFacts(state, item, inChat),
    [item.type, item.id, inChat],
  );
  if (!facts?.name) return null;
  const { name, departmentName, memberCount, isDeleted } = facts;
  const isCounted = memberCount !== undefined && (memberCount > 0n || isAlwaysCounted);
  return (
    <>
      <ItemAvatar item={item} size={scaledFontSize(48)} />
      <NameLines
        name={highlight?.positionList.length ? <HighlightTextView highlight={highlight} /> : name}
        badges={
          <>
            {isCounted && <span className={styles.count}>({String(memberCount)})</span>}
            {isDeleted && <TagBadge text={t("deleted", "已删除")} color="gray" />}
            {item.type === "USER" && (
              <UserTagBadgesSelector userId={item.id} chatId={inChat} isFileOwner={isFileOwner} />
            )}
            {item.type === "GROUP" && <ChatTagBadges chatId={item.id} />}
          </>
        }
        detail={detail ?? departmentName}
      />
    </>
  );
}
