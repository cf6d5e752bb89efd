/*
 * Lets a member write an announcement with emoji and pictures and publish it to the group. The
 * input object is shared by the text view, the emoji keyboard and the undo tools, so they all work
 * on the same document. Publishing turns that document into message text, asks for confirmation,
 * uploads the pictures and then sends. The page closes after a success and stays open with the
 * text after a failure.
 */
import { useState } from "react";
import { MsgSendAction, msgToSend } from "~/actions/messages/msg_send";
import { nav } from "~/base/nav";
import { showErrorToast, showInfoToast, showLoading, showSuccessToast } from "~/base/toast";
import { iconEmojiTabFaceSmile, iconImage, iconKeyboard } from "~/common/icons";
import { isWriting, keyboardKeep } from "~/common/keyboard";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { useComposerPanel } from "~/pages/chat/composer/useComposerPanel";
import { useFooterPanelBack } from "~/pages/chat/footer_panel";
import { currentState, perform } from "~/store/store";
import { imagesUpload } from "~/transfer";
import { KeyboardPlace } from "~/widgets/keyboard_place/KeyboardPlace";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { picturesPick } from "~/widgets/picture_grid/pictures_pick";
import { EmojiKeyboard } from "~/widgets/rich_input/EmojiKeyboard";
import { documentToMsgText, documentUploads, pictureLine } from "~/widgets/rich_input/msg_text";
import { RichInput } from "~/widgets/rich_input/RichInput";
import { RichTextInputView } from "~/widgets/rich_input/RichTextInputView";
import styles from "./GroupAnnouncementAddPage.module.css";
import { Tool } from "./Tool";
import { UndoTools } from "./UndoTools";

/** At a time. */
const MOST_PICTURES = 9;

/** Where an announcement is written, with emoji and pictures in it. */
export function GroupAnnouncementAddPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.group_setting.group_announcement_add");
  const { id } = useEntry();
  // Made in a state initialiser so that one input lives as long as the page. A new one per render
  // would lose what was written.
  const [input] = useState(() => new RichInput());
  const { panel, toggle, onFocusChange } = useComposerPanel(input);
  useFooterPanelBack();

  const publish = async () => {
    if (input.isEmpty) return showInfoToast(t("announcement.empty", "请输入群公告的内容"));
    // The text and the list of uploads are both taken from this document.
    const { doc } = input;
    const content = documentToMsgText(currentState(), doc)?.content.trimEnd();
    // Text that is blank to its end is trimmed to nothing, so "  " stops here without a dialog,
    // while "Hi  " goes on as "Hi".
    if (!content) return;
    const isConfirmed = await showConfirmDialog({
      title: t("tips", "温馨提示"),
      content: t(
        "confirm_send_announcement",
        "你确定将该内容发布为群公告吗? 发布后该公告无法编辑修改，但可以撤回！",
      ),
    });
    if (!isConfirmed) return;
    const value = dto.make(dto.MsgGroupAnnouncementSchema, { msgText: { content } });
    const uploads = documentUploads(doc);
    // Gets the uploads along with the text, so the message knows the pictures that its content
    // refers to.
    const msg = msgToSend({ case: "groupAnnouncement", value }, uploads);
    showLoading(t("sending", "发布中"));
    // Messages wait for theirs however long the network is away, and so would the member.
    const images = await imagesUpload(uploads.map(({ compressionImage }) => compressionImage));
    // An undefined entry stands for a picture that didn't get through. With three pictures of
    // which one failed, the check is false and the send action isn't performed, so no announcement
    // goes out with a gap in it.
    const isSent =
      !images.includes(undefined) &&
      (await perform(new MsgSendAction({ target: chatId, ...msg }))).ok;
    if (!isSent) return showErrorToast(t("add.failed", "添加群公告失败"));
    showSuccessToast(t("add.success", "添加群公告成功"));
    // Closes this page by the id of its own entry, since the member may have moved on during the
    // waits above.
    nav.close(id);
  };
  const picturesAdd = async () => {
    // Has to be read before the picker opens, as that can take the focus away from the text.
    const wasWriting = isWriting();
    const pictures = await picturesPick(MOST_PICTURES);
    for (const { compressionImage } of pictures) {
      // Pictures are put in one after another in the order picked, and one without a compressed
      // image is left out.
      if (compressionImage) input.insert(...pictureLine(compressionImage));
    }
    // The caret is behind them. A keyboard that wasn't there stays away.
    if (wasWriting) input.focus({ usesKeyboard: input.usesKeyboard });
  };

  return (
    <PageNavBar
      title={t("title", "添加群公告")}
      background="var(--lm-color-bg-1)"
      actions={[{ label: t("common.add", "添加"), onTap: publish }]}
    >
      <div className={styles.text}>
        <RichTextInputView
          input={input}
          label={t("announcement.empty", "请输入群公告的内容")}
          onFocusChange={onFocusChange}
        />
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only keeps a tap from having an effect */}
      <div className={styles.footer} onMouseDown={keyboardKeep}>
        <div className={styles.tools}>
          <Tool
            label={panel ? t("keyboard", "键盘") : t("common.emoji", "表情")}
            icon={panel ? iconKeyboard : iconEmojiTabFaceSmile}
            onTap={() => toggle("emoji")}
          />
          <Tool label={t("picture", "图片")} icon={iconImage} onTap={picturesAdd} />
          <span className={styles.space} />
          <UndoTools input={input} />
        </div>
        <KeyboardPlace panel={panel}>{() => <EmojiKeyboard input={input} />}</KeyboardPlace>
      </div>
    </PageNavBar>
  );
}
