/*
 * Looks once, when it appears, for a fresh picture in the device's photo library and offers it as
 * a button. The offer ends after ten seconds, or as soon as the member presses anywhere else. A
 * tap leads to the confirm page, and what comes back from there is sent to the chat. The id of the
 * last offer is kept in the module, so it outlasts the component and the same photo does not show
 * up at the next opening.
 */
import { useEffect, useRef, useState } from "react";
import { MediaMsgsSendAction } from "~/actions/media/media_msgs";
import { nav } from "~/base/nav";
import { useTranslation } from "~/common/useTranslation";
import { type Asset, platform } from "~/platform";
import { emit } from "~/store/store";
import { AssetThumbnail } from "~/widgets/media_picker/AssetThumbnail";
import styles from "./RecommendedPhotoCard.module.css";

/** Who opens the menu so soon after taking a photo probably wants to send it. */
const RECENT_MS = 30_000;
const OFFERED_MS = 10_000;

/** Each is offered once. */
let offeredId = "";

/** Offers the photo that was just taken, above the composer. */
export function RecommendedPhotoCard({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.widgets.chat_content");
  const [photo, setPhoto] = useState<Asset>();
  const card = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    // The search is asynchronous and may end after the card is gone. The cleanup clears this flag,
    // so a late result is dropped.
    let isWanted = true;
    void recommendedPhotoFind().then((found) => isWanted && setPhoto(found));
    return () => {
      isWanted = false;
    };
  }, []);
  useEffect(() => {
    if (!photo) return;
    const hide = () => setPhoto(undefined);
    // A press inside the card must not hide it, or the button would be gone before its click
    // arrives.
    const hideBeside = ({ target }: Event) => card.current?.contains(target as Node) || hide();
    const timer = setTimeout(hide, OFFERED_MS);
    document.addEventListener("pointerdown", hideBeside);
    return () => {
      clearTimeout(timer);
      document.removeEventListener("pointerdown", hideBeside);
    };
  }, [photo]);
  if (!photo) return null;
  return (
    <button
      ref={card}
      type="button"
      className={styles.card}
      onClick={() => {
        // Hiding comes first, so a second tap cannot send the photo again. The handler still holds
        // `photo` for the sending.
        setPhoto(undefined);
        void photoSend(chatId, photo);
      }}
    >
      {t("recommended_photo", "你可能想发送的照片:")}
      <AssetThumbnail asset={photo} />
    </button>
  );
}

async function recommendedPhotoFind(): Promise<Asset | undefined> {
  const { photoLibrary } = platform;
  const [all] = await photoLibrary.albums(["image"]);
  const [latest] = all ? await photoLibrary.assets(all, 0, 1) : [];
  // A photo created at 100,000 ms is offered up to and including 130,000 ms, and refused from
  // 130,001 ms on.
  if (!latest || latest.id === offeredId || latest.createdAt + RECENT_MS < Date.now())
    return undefined;
  // Marked as soon as it is found, not when it is sent, so an ignored offer is used up too.
  offeredId = latest.id;
  return latest;
}

async function photoSend(chatId: string, photo: Asset): Promise<void> {
  const file = await platform.photoLibrary.file(photo);
  if (!file) return;
  // Its small copy, which shows in the card, has the same proportions. To read the photo would take a while.
  const { width = 1, height = 1 } = platform.photoLibrary.preview(photo) ?? {};
  // A preview of 90 by 120 gives 900 by 1200. Just the proportions are real; without a preview the
  // photo is taken for a square of 10 by 10.
  const large = { file, width: 10 * width, height: 10 * height };
  const confirmed = await nav.push("/media/confirm", { photo: large }).result;
  if (!confirmed) return;
  const { file: edited, original: needOrigin } = confirmed;
  emit(new MediaMsgsSendAction({ chatId, files: [edited], needOrigin }));
}
