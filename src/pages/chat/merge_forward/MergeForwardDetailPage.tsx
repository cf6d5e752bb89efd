import type * as dto from "~/dto";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./MergeForwardDetailPage.module.css";
import { MergeForwardMsgItem } from "./MergeForwardMsgItem";

interface MergeForwardDetailPageProps {
  /** In which they were forwarded. */
  readonly chatId: string;
  readonly title: string;
  readonly forwardMsgList: readonly dto.MsgMergeForward_ForwardMsg[];
}

/** All of several messages that were forwarded as one. */
export function MergeForwardDetailPage(props: MergeForwardDetailPageProps) {
  const { chatId, title, forwardMsgList } = props;
  return (
    <PageNavBar title={title} safeArea>
      <ul className={styles.list}>
        {forwardMsgList.map((item) => (
          <li key={item.msgId}>
            <MergeForwardMsgItem item={item} chatId={chatId} />
          </li>
        ))}
      </ul>
    </PageNavBar>
  );
}
