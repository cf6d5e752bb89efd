/*
 * Asks for a member's name in the open room and sends it as an action. `memberRename` gathers the
 * names to show and a function that does the renaming; the dialog holds the typed text, calls that
 * function on confirmation and closes only when it gives true. The promise of `memberRename` waits
 * for the dialog.
 */
import { useState } from "react";
import { RtcRoomMemberRenameAction } from "~/actions/calls/room_members";
import { plainName } from "~/base/plain_name";
import { translator } from "~/base/text";
import { whileLoading } from "~/base/while_loading";
import { performAndTell } from "~/common/perform_and_tell";
import { useOneAtATime } from "~/common/useOneAtATime";
import type * as dto from "~/dto";
import { userBaseLocalizedName } from "~/store/entries/display_name";
import { getUser } from "~/store/entries/lookup";
import { currentState } from "~/store/store";
import { FilledField } from "~/widgets/field/FilledField";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import { CommonConfirmDialog } from "~/widgets/lm_dialog/CommonConfirmDialog";

const t = translator("pages.meeting.sidebar_member_list.menu");

/** Lets the member give someone, or themselves, another name for the open room. */
export async function memberRename(member: dto.RtcRoomMember): Promise<void> {
  const { rtcRoomMemberId, rtcRoomMemberBase } = member;
  const { allowRename } = currentState().uiMeetingPage.meeting?.rtcRoomInfo ?? {};
  // Passes on only whether it worked; telling of a failure is left to `performAndTell`, which gets
  // the text for it.
  const rename = async (rtcRoomCustomName: string) => {
    const change = new RtcRoomMemberRenameAction({ rtcRoomMemberId, rtcRoomCustomName });
    const failed = t("modify.failed", "修改失败");
    return (await performAndTell(change, { failed })).ok;
  };
  // Without `allowRename` the field starts empty even if the member has a name for this room, so
  // their own name shows as the placeholder.
  await showAppDialog((close) => (
    <RenameDialog
      name={allowRename ? plainName(rtcRoomMemberBase.rtcRoomCustomName) : ""}
      ownName={userBaseLocalizedName(getUser(currentState(), rtcRoomMemberBase.userId)?.userBase)}
      rename={rename}
      onClose={close}
    />
  ));
}

interface RenameDialogProps {
  /** In this room so far. */
  readonly name: string;
  /** Shows again when the other one is taken away. */
  readonly ownName: string;
  /** False when it hasn't worked: what was written stays for another try. */
  readonly rename: (name: string) => Promise<boolean>;
  readonly onClose: () => void;
}

function RenameDialog({ name, ownName, rename, onClose }: RenameDialogProps) {
  // `name` is only the starting value: React ignores later ones, so nothing overwrites what is
  // being typed.
  const [text, setText] = useState(name);
  // Only confirming goes through `run`; declining calls `onClose` directly.
  const { run } = useOneAtATime();
  const confirm = async () => {
    // The text goes out as it stands, also when empty. False skips the closing, so the text is
    // kept.
    if (await whileLoading(rename(text))) onClose();
  };
  return (
    <CommonConfirmDialog
      title={t("modify_name_in_meeting", "修改会中名称")}
      content={<FilledField value={text} placeholder={ownName} onChanged={setText} />}
      onAnswer={(isConfirmed) => (isConfirmed ? run(confirm) : onClose())}
    />
  );
}
