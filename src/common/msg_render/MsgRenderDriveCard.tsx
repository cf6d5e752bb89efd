/*
 * Draws a shared folder or file as a link card and opens its details on a tap. The tap first asks
 * the server whether the member still has access, and what follows depends on the answer: the
 * detail page, an error, a toast or nothing. Each wait may outlast the page it began on, so the
 * page is compared before anything is shown.
 */
import { DriveNodeAccessGetAction } from "~/actions/drive/drive_nodes";
import { UserProfileLoadAction } from "~/actions/me/user";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import { plainName } from "~/base/plain_name";
import { translator } from "~/base/text";
import { showInfoToast } from "~/base/toast";
import { whileLoading } from "~/base/while_loading";
import { FileTypeIcon } from "~/common/FileTypeIcon";
import { iconFileFolderShare } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { mayUseDrive } from "~/common/may_use_drive";
import { scaledSize } from "~/common/scale";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { perform } from "~/store/store";
import { MsgLinkCard } from "./MsgLinkCard";
import type { MsgContentProps } from "./render_options";

/** A folder or file of the drive. A tap opens its details for those who still have access. */
export function MsgRenderDriveCard({ content, options }: MsgContentProps<"driveCard">) {
  const { t } = useTranslation("common.msg_render.drive_card");
  // The icon is chosen from the raw name and the MIME type, while the card shows the name after
  // `plainName`.
  const { driveNodeId, type, name, mime } = content;
  const size = scaledSize(40);
  return (
    <MsgLinkCard
      options={options}
      picture={
        type === dto.DriveNodeType.DRIVE_DIRECTORY ? (
          <LmIcon icon={iconFileFolderShare} size={size} />
        ) : (
          <FileTypeIcon mimeType={mime} fileName={name} size={size} />
        )
      }
      name={plainName(name)}
      caption={t("drive_card", "云盘分享")}
      onTap={() => void driveCardOpen(driveNodeId)}
    />
  );
}

async function driveCardOpen(driveNodeId: string): Promise<void> {
  // Without the right to the drive a tap does nothing, and no request is sent.
  if (!mayUseDrive()) return;
  // Kept to tell after the waiting whether the user is still on the same page.
  const page = nav.topPage;
  const { ok, reason } = await whileLoading(perform(new DriveNodeAccessGetAction({ driveNodeId })));
  // The member may have lost the right to the whole drive just now.
  if (reason) await whileLoading(perform(new UserProfileLoadAction()));
  // Whoever has gone elsewhere meanwhile gets neither a new page nor a message about a tap long
  // past.
  if (nav.topPage !== page) return;
  if (ok) {
    nav.push("/home/drive/fileDetail", { driveNodeId, source: "MESSAGE_DRIVE_CARD" });
  } else if (!reason) {
    showOperationError(); // it only got lost on its way
  } else if (mayUseDrive()) {
    // The right is asked again because the profile was just reloaded. If the whole drive is gone,
    // a toast about one file would mislead, so nothing is said.
    const t = translator("common.msg_render.drive_card");
    showInfoToast(t("file_not_found", "文件不存在或分享已关闭"));
  }
}
