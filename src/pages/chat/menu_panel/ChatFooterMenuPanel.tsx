import { type UIEvent, useState } from "react";
import { useFrameWidth } from "~/common/frame";
import { iconImage, iconMenuCard, iconMenuFile, iconPhoneCamera } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { useTranslation } from "~/common/useTranslation";
import { PageDots } from "~/widgets/PageDots";
import styles from "./ChatFooterMenuPanel.module.css";
import { cardSend } from "./card_send";
import { cameraSend, filesSend, mediaSend } from "./files_send";

const CELL_WIDTH = 90;
const ROWS = 2;

/** What else can go into a chat than texts. */
export function ChatFooterMenuPanel({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.widgets.chat_footer_menu_panel");
  const [page, setPage] = useState(0);
  const columns = Math.max(1, Math.floor(useFrameWidth() / CELL_WIDTH));
  const entries = [
    { icon: iconImage, label: t("menu.photo", "相册"), onTap: mediaSend },
    { icon: iconPhoneCamera, label: t("menu.camera", "拍摄"), onTap: cameraSend },
    { icon: iconMenuFile, label: t("menu.file", "文件"), onTap: filesSend },
    { icon: iconMenuCard, label: t("menu.card", "名片"), onTap: cardSend },
  ];
  const perPage = columns * ROWS;
  const pages = Array.from({ length: Math.ceil(entries.length / perPage) }, (_, index) =>
    entries.slice(index * perPage, (index + 1) * perPage),
  );
  const follow = ({ currentTarget: { scrollLeft, clientWidth } }: UIEvent<HTMLElement>) =>
    setPage(Math.round(scrollLeft / clientWidth));

  return (
    <>
      <div className={styles.pages} onScroll={follow}>
        {pages.map((shown) => (
          <div
            key={shown[0]?.label}
            className={styles.page}
            style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}
          >
            {shown.map(({ icon, label, onTap }) => (
              <button
                key={label}
                type="button"
                className={styles.entry}
                onClick={() => void onTap(chatId)}
              >
                <span className={styles.icon}>
                  <LmIcon icon={icon} size={28} />
                </span>
                {label}
              </button>
            ))}
          </div>
        ))}
      </div>
      {pages.length > 1 && <PageDots pageCount={pages.length} currentPage={page} />}
    </>
  );
}
