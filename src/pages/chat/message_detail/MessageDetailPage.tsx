/*
 * Shows one message, found in the store by its id, on a page of its own and never collapsed. A
 * recalled message is replaced by the recall text, also when the recall comes in while the page is
 * open. A tap that hits neither a link nor a button closes the page.
 */
import { nav } from "~/base/nav";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RecalledText } from "~/common/msg_render/RecalledText";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useSelectionTap } from "~/common/useSelectionTap";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { isMsgRecalled, isMsgSentByMe } from "~/store/entries/msg_predicates";
import { msgTurnedTo } from "~/store/messages/msg_pending";
import { UiMsg, type VamuxContext } from "~/store/records";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./MessageDetailPage.module.css";

/** One message alone and large, to read it and to copy any part. A tap closes the page again. */
export function MessageDetailPage({ msgId }: { msgId?: string }) {
  const { t } = useTranslation("pages.chat.message_detail");
  const shown = useStoreSelector((state) => messageDetailVm(state, msgId), [msgId]);
  const entry = useEntry();
  const tap = useSelectionTap(({ target }) => {
    // `closest` also looks at the ancestors, so a tap on an icon within a button counts as one on
    // the button. Such taps keep their own effect and leave the page open.
    const isLink = target instanceof Element && target.closest("a, button");
    if (!isLink) nav.close(entry.id);
  });
  return (
    <PageNavBar title={t("title", "消息详情")}>
      <div className={styles.body} {...tap}>
        <div className={styles.message}>
          {shown?.isRecalled ? <RecalledText /> : shown && <MsgRender {...shown} />}
        </div>
      </div>
    </PageNavBar>
  );
}

function messageDetailVm(state: VamuxContext, msgId?: string) {
  // Without an id, or when nothing is found for it, an empty message stands in, so the fields
  // below can be worked out in any case.
  const msg = (msgId && msgTurnedTo(state, msgId)) || new UiMsg();
  return {
    msg,
    isRecalled: isMsgRecalled(msg),
    options: new RenderOptions({
      profileId: state.profile.userId,
      isSentByMyself: isMsgSentByMe(state, msg),
      collapsible: false,
    }),
  };
}
