/*
 * Turns the fields that userCardFields picks from the store into cells, one for each field.
 * FieldCell decides by what the field holds: pictures make it a notes cell, a user field becomes a
 * link to another card, a URL opens on tap, and the rest is selectable text, with dates and times
 * formatted. The chat is passed along so that a card opened from here knows it too.
 */
import { useEffect } from "react";
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { openUrl } from "~/actions/open_url";
import { UserFetchAction } from "~/actions/records";
import { formatTimestamp } from "~/base/time_format";
import { AvatarImage } from "~/common/AvatarImage";
import { openUserCard } from "~/common/UserCardTap";
import { UserNameText } from "~/common/UserNameText";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { useTwelveHour } from "~/common/useTwelveHour";
import * as dto from "~/dto";
import { imagePreviewOf } from "~/store/media/image_preview";
import { emit } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { LmSelectableText } from "~/widgets/LmSelectableText";
import styles from "./UserCardFieldList.module.css";
import type { UserCardProps } from "./UserCardPage";
import { fieldTimeMs, type UserCardField, userCardFields } from "./user_card_fields";

const { URL, DATE, TIME, USER } = dto.UserCustomFieldType;

/** What the organisation shows of someone, what I noted about them, and their name in the chat. */
export function UserCardFieldList({ userId, chatId }: UserCardProps) {
  const fields = useStoreSelector(
    (state) => userCardFields(state, userId, chatId),
    [userId, chatId],
  );
  // Covers both fields that aren't there yet and an empty list, so that no empty group is drawn.
  if (!fields?.length) return null;
  return (
    <CellGroup>
      {fields.map((field, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two fields may have the same name
        <FieldCell key={index} field={field} chatId={chatId} />
      ))}
    </CellGroup>
  );
}

function FieldCell({ field, chatId }: { field: UserCardField; chatId?: string }) {
  const { t } = useTranslation("pages.user_card.widgets.user_card_list");
  const twelveHour = useTwelveHour();
  const { label, type, value, images } = field;
  // This comes before the type is looked at. An empty list is truthy, so notes without pictures
  // land here as well, and only a missing list goes on to the checks below.
  if (images) return <NotesCell field={field} images={images} />;
  if (type === USER) return <UserCell label={label} userId={value} chatId={chatId} />;
  if (type === URL) {
    return (
      <ListCell
        title={label}
        value={<span className={styles.link}>{t("click_to_browser", "打开链接")}</span>}
        valueSelectable={value}
        onTap={() => openUrl(value)}
      />
    );
  }
  // For other types, and for a value that fieldTimeMs can't turn into a time, this stays undefined
  // and the value shows as it came. The test further down is against undefined, so a time of 0 is
  // still formatted.
  const time = type === DATE || type === TIME ? fieldTimeMs(value) : undefined;
  const text = (timeMs: number) => {
    // A DATE field takes the short form, a TIME field the full one.
    const { short, full } = formatTimestamp(timeMs, { twelveHour, dateOnly: true });
    return type === DATE ? short : full;
  };
  return (
    <ListCell
      title={label}
      value={time === undefined ? value : text(time)}
      valueSelectable
      valueMaxLines={3}
    />
  );
}

/** What I noted, whole and in its lines, with the pictures below. */
function NotesCell({ field, images }: { field: UserCardField; images: readonly dto.FileImage[] }) {
  const { t } = useTranslation("pages.user_card.widgets.user_card_list");
  // The gallery gets all pictures in the order of the cells, so the index of the tapped one fits
  // both. The third picture has index 2 and opens the gallery at 2, though its label says 3.
  const open = (initialIndex: number) =>
    emit(
      new MediaGalleryOpenAction({ imagePreviewList: images.map(imagePreviewOf), initialIndex }),
    );
  const content = (
    <div className={styles.notes}>
      {field.value && <LmSelectableText text={field.value} />}
      {images.length > 0 && (
        <div className={styles.pictures}>
          {images.map((image, index) => (
            <AvatarImage
              // biome-ignore lint/suspicious/noArrayIndexKey: the same picture may stand there twice
              key={index}
              image={image}
              size={44}
              radius={4}
              fit="cover"
              label={t("picture", "图片 {{number}}", { variables: { number: index + 1 } })}
              onTap={() => open(index)}
            />
          ))}
        </div>
      )}
    </div>
  );
  // The limit is far above the 3 lines of a plain field, since the pictures are part of the value
  // too.
  return <ListCell title={field.label} value={content} valueMaxLines={100} />;
}

interface UserCellProps {
  readonly label: string;
  readonly userId: string;
  readonly chatId?: string;
}

/** Someone else, such as an assistant. */
function UserCell({ label, userId, chatId }: UserCellProps) {
  // The card's own load is for its owner, so the person named in this field is asked for here, and
  // again when the id changes.
  useEffect(() => emit(new UserFetchAction({ userIds: [userId] })), [userId]);
  return (
    <ListCell
      title={label}
      value={
        <span className={styles.link}>
          <UserNameText userId={userId} />
        </span>
      }
      showArrow={false}
      onTap={() => openUserCard(userId, chatId)}
    />
  );
}
