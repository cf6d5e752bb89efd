/*
 * Lists the messages of one merged forward under its title, a row for each. The messages come in
 * as props, and the rows share one set of render options that says what a tap on an image, a group
 * card or a meeting card does.
 */
import { useMemo } from "react";
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useSelectionTap } from "~/common/useSelectionTap";
import type * as dto from "~/dto";
import { copiedMediaGallery } from "~/store/media/image_preview";
import type { UiMsg } from "~/store/records";
import { emit } from "~/store/store";
import { meetingCardJoin } from "~/widgets/call/meeting_sheet";
import { groupCardJoin } from "~/widgets/group_join/join_group";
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
  // Kept between draws, because the options are handed to each row and would otherwise be a new
  // object every time. They depend on the list, which the image handler holds on to.
  const options = useMemo(() => {
    // The gallery is built from the forwarded copies themselves. The message id and the image's
    // index tell it where to open.
    const onClickImage = ({ msgId }: UiMsg, index: number) =>
      emit(new MediaGalleryOpenAction(copiedMediaGallery(forwardMsgList, msgId, index)));
    return new RenderOptions({
      onClickImage,
      onGroupCard: groupCardJoin,
      onMeetingCard: meetingCardJoin,
    });
  }, [forwardMsgList]);
  return (
    <PageNavBar title={title} safeArea>
      <ul className={styles.list} {...useSelectionTap()}>
        {forwardMsgList.map((item) => (
          <li key={item.msgId}>
            <MergeForwardMsgItem item={item} chatId={chatId} options={options} />
          </li>
        ))}
      </ul>
    </PageNavBar>
  );
}
