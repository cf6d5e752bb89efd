import { UserBaseUpdateAction } from "~/actions/me/user";
import { nav } from "~/base/nav";
import { showOperationError } from "~/base/operation_error";
import { translator } from "~/base/text";
import * as dto from "~/dto";
import { perform } from "~/store/store";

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
      if (introText !== initText) {
        const userIntro = dto.make(dto.UserBase_IntroSchema, { introText });
        const update = (userBase: dto.UserBase) => dto.change(userBase, { userIntro });
        const { ok, reason } = await perform(new UserBaseUpdateAction({ update }));
        if (!ok) return showOperationError(reason);
      }
      nav.close(id);
    },
  });
}
