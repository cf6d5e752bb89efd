/*
 * Draws what is about to be sent, from either form of `SendPreview`. A message given whole is
 * wrapped in a `UiMsg`; a single id is looked up in the store; several ids become one line with
 * their number. The first two meet in `ForwardMessagePreview`, which decides by the kind of body
 * between the full look and a short excerpt.
 */
import { MediaGalleryOpenAction } from "~/actions/media/media_gallery";
import { MsgRender } from "~/common/msg_render/MsgRender";
import { RenderOptions } from "~/common/msg_render/render_options";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { getMsg } from "~/store/entries/lookup";
import { isMsgDeleted, isMsgRecalled } from "~/store/entries/msg_predicates";
import { msgGalleryPreviews } from "~/store/media/image_preview";
import { UiMsg } from "~/store/records";
import { emit } from "~/store/store";
import type { SendPreview } from "./confirm_send_dialog";
import styles from "./SendPreviewView.module.css";

/** What is about to be sent: the message itself, or how many they are. */
export function SendPreviewView({ preview }: { preview: SendPreview }) {
  if ("msg" in preview) {
    // `UiMsg` is given the type inside `msgBase`, so it is taken out here and the remaining fields
    // are passed on as they are.
    const { msgType, ...msg } = preview.msg;
    const msgBase = dto.make(dto.MsgBaseSchema, { msgType });
    return <ForwardMessagePreview msg={new UiMsg({ ...msg, msgBase })} />;
  }
  const [msgId = ""] = preview.msgIds;
  // Two ids give a summary with the count 2; one id shows the message itself, even when `isMerge`
  // is set.
  return preview.msgIds.length > 1 ? (
    <ForwardMessagesSummary count={preview.msgIds.length} isMerge={preview.isMerge} />
  ) : (
    <ForwardContentPreview msgId={msgId} />
  );
}

/** Follows the store: it may be recalled while one looks at it. */
function ForwardContentPreview({ msgId }: { msgId: string }) {
  const { t } = useTranslation("widgets.lm_dialog.lm_message_confirm_dialog");
  // Selected from the store instead of read once, so the box below replaces the message as soon as
  // its status changes.
  const msg = useStoreSelector((state) => getMsg(state, msgId), [msgId]);
  const box = (text: string) => <p className={styles.box}>{text}</p>;
  // This has to come first, as the checks below need a message. After that the first match wins:
  // one both recalled and deleted is shown as recalled.
  if (!msg) return box(t("loading_failed", "转发内容加载失败"));
  if (isMsgRecalled(msg)) return box(t("forward_recalled", "转发内容已撤回"));
  if (isMsgDeleted(msg)) return box(t("forward_deleted", "转发内容已删除"));
  if (msg.msgBase?.msgStatus === dto.MsgStatus.INVISIBLE) {
    return box(t("forward_invisible", "转发内容不可见"));
  }
  return <ForwardMessagePreview msg={msg} />;
}

/**
 * The type admits `undefined` so that `includes` accepts the kind of a message without a body. As
 * `undefined` isn't listed, such a message takes the excerpt branch.
 */
const drawnWhole: readonly (dto.MsgKind | undefined)[] = [
  "image",
  "sticker",
  "video",
  "file",
  "userCard",
  "groupCard",
  "rtcRoomCard",
];

/**
 * Pictures, files and cards as they look in a chat, of everything else the beginning. Only pictures and videos
 * react: a tap shows them large.
 */
function ForwardMessagePreview({ msg }: { msg: UiMsg }) {
  const kind = dto.msgBodyOf(msg)?.case;
  // `inert` makes the browser ignore taps and focus inside, so a file or card can't be opened from
  // the preview. Whatever isn't listed is drawn inline, in at most three lines.
  return drawnWhole.includes(kind) ? (
    <div className={styles.whole} inert={kind !== "image" && kind !== "video"}>
      <MsgRender
        msg={msg}
        options={
          new RenderOptions({ showBorder: true, longestSide: 200, onClickImage: openGallery })
        }
      />
    </div>
  ) : (
    <div className={styles.box}>
      <MsgRender msg={msg} options={new RenderOptions({ inline: true, maxLine: 3 })} />
    </div>
  );
}

function openGallery(msg: UiMsg): void {
  // Takes the pictures from the message itself, so this also works for one that isn't in the store
  // yet.
  const imagePreviewList = msgGalleryPreviews(msg);
  emit(new MediaGalleryOpenAction({ imagePreviewList, initialIndex: 0, simpleMode: true }));
}

function ForwardMessagesSummary({ count, isMerge }: { count: number; isMerge?: boolean }) {
  const { t } = useTranslation("widgets.lm_dialog.lm_message_confirm_dialog");
  // A missing `isMerge` counts as one by one. Three merged messages read "[合并转发] 共3条聊天记录".
  return (
    <p className={styles.box}>
      {isMerge
        ? t("message_merge_forward", "[合并转发] 共{{count}}条聊天记录", { count })
        : t("message_single_forward", "[逐条转发] 共{{count}}条聊天记录", { count })}
    </p>
  );
}
