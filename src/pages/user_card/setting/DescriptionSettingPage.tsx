/*
 * Lets me edit the remark, intro and pictures kept about one user. The page lays the fields
 * touched here over the notes in the store and shows the result. Saving hands just the touched
 * fields to notesSave, which uploads pictures before it sends one update, and the page closes once
 * that has succeeded.
 */
import { useState } from "react";
import { FriendUpdateAction } from "~/actions/directory/friend";
import { UserCardLoadAction } from "~/actions/directory/user_card";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import { showSuccessToast } from "~/base/toast";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getUser } from "~/store/entries/lookup";
import { type ImagePreview, imagePreviewOf } from "~/store/media/image_preview";
import type { VamuxContext } from "~/store/records";
import { type Outcome, perform } from "~/store/store";
import { AwaitedView } from "~/widgets/AwaitedView";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { TextInputBox } from "~/widgets/field/TextInputBox";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { PictureGrid } from "~/widgets/picture_grid/PictureGrid";
import { picturesUpload } from "~/widgets/picture_grid/pictures_pick";

/**
 * Also used as a Partial, where a key that is present marks a field as touched, even when its
 * value is empty.
 */
interface Notes {
  readonly remark: string;
  readonly intro: string;
  readonly pictures: readonly ImagePreview[];
}

/** What I note about someone, for myself alone. */
export function DescriptionSettingPage({ userId }: { userId: string }) {
  const { t } = useTranslation("pages.user_card.description_setting");
  const entry = useEntry();
  const { value: user, failure } = useLoaded({ load: () => new UserCardLoadAction({ userId }) }, [
    userId,
  ]);
  const stored = useStoreSelector((state) => storedNotes(state, userId), [userId]);
  /** What I haven't touched follows the record. */
  const [changed, setChanged] = useState<Partial<Notes>>({});
  // Without a loaded user or a whole record the blanks of storedNotes may only mean that nothing
  // has come, so the inputs stay away and saving is disabled. Stored remark "A" and intro "B" with
  // a changed intro "C" show "A" and "C".
  const notes = stored && (user || stored.isWhole) ? { ...stored, ...changed } : undefined;

  const save = async () => {
    // A text typed and then put back still counts as changed, because its key stays.
    if (Object.keys(changed).length === 0) return nav.close(entry.id);
    const { ok, reason } = await notesSave(userId, changed);
    // The page stays open with the edits still in its state, so saving can be tried again. After a
    // failed upload there is no reason to pass on.
    if (!ok) return showOperationError(reason);
    showSuccessToast(t("save_success", "保存成功！"));
    nav.close(entry.id);
  };
  const actions = [{ label: t("common.save", "保存"), onTap: save, disabled: !notes }];
  return (
    <PageNavBar title={t("title", "描述和备注")} actions={actions} safeArea>
      {notes ? (
        <>
          <CellGroup title={t("remark", "备注")}>
            <TextInputBox
              label={t("remark", "备注")}
              placeholder={t("add_remark", "添加备注")}
              value={notes.remark}
              onChanged={(remark) => setChanged({ ...changed, remark })}
            />
          </CellGroup>
          <CellGroup title={t("desc", "描述")}>
            <TextInputBox
              label={t("desc", "描述")}
              placeholder={t("add_desc", "添加描述")}
              value={notes.intro}
              onChanged={(intro) => setChanged({ ...changed, intro })}
              minLines={3}
              maxLines={10}
            />
            <PictureGrid
              pictures={notes.pictures}
              prompt={t("add_card_or_pic", "添加名片或相关图片")}
              onChanged={(pictures) => setChanged({ ...changed, pictures })}
            />
          </CellGroup>
        </>
      ) : (
        <AwaitedView failure={failure} />
      )}
    </PageNavBar>
  );
}

/**
 * Missing parts become empty text or an empty list, so isWhole is what tells a blank note from a
 * record that hasn't come.
 */
function storedNotes(state: VamuxContext, userId: string) {
  const { userInfo, friendBase, friendInfo } = getUser(state, userId) ?? {};
  return {
    /** All of the person's record has come before. */
    isWhole: userInfo !== undefined,
    remark: friendBase?.friendRemark ?? "",
    intro: friendInfo?.friendIntro ?? "",
    pictures: friendInfo?.friendIntroImageList.map(imagePreviewOf) ?? [],
  };
}

/** Sends what has changed. */
async function notesSave(
  userId: string,
  { remark, intro, pictures }: Partial<Notes>,
): Promise<Outcome> {
  // Untouched pictures are undefined and skip the upload, while an emptied list is truthy and
  // still goes through.
  const images = pictures && (await picturesUpload(pictures));
  // Leaves before anything is sent, so the texts aren't saved without their pictures.
  if (pictures && !images) return { ok: false };
  // Of blanks alone it would leave the person without a name everywhere.
  const base = remark === undefined ? undefined : { friendRemark: remark.trim() };
  // Compared with undefined, not by truth, so that an intro cleared to "" is still sent. Untouched
  // fields get no key at all.
  const info = {
    ...(intro !== undefined && { friendIntro: intro }),
    ...(images && { friendIntroImageList: images }),
  };
  // When only the remark has changed, info is {} and goes out as undefined.
  const hasInfo = Object.keys(info).length > 0;
  return perform(new FriendUpdateAction({ userId, base, info: hasInfo ? info : undefined }));
}
