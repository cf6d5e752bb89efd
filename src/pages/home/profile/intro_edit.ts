/*
 * Opens the shared text editor with the present introduction and saves what comes back, closing
 * the editor page by the id that the push returned.
 */
import { UserBaseUpdateAction } from "~/actions/me/user";
import { nav } from "~/base/nav";
import { translator } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import * as dto from "~/dto";

const t = translator("pages.home.profile.profileIntro_setting");

/** Opens a page for what I say of myself. It closes once the server has it. */
export function introEdit(initText: string): void {
  const { id } = nav.push("/common/text_edit", {
    title: t("title", "个性签名"),
    placeholder: t("input_your_intro", "输入你的个性签名..."),
    initText,
    maxLength: 150,
    maxLines: 5,
    onSave: async (introText: string) => {
      // Unchanged text skips the request and goes straight to closing.
      if (introText !== initText) {
        const userIntro = dto.make(dto.UserBase_IntroSchema, { introText });
        const update = (userBase: dto.UserBase) => dto.change(userBase, { userIntro });
        const { ok } = await performAndTell(new UserBaseUpdateAction({ update }));
        // After a failure the page stays open, so what was typed is still there for another try.
        if (!ok) return;
      }
      nav.close(id);
    },
  });
}
