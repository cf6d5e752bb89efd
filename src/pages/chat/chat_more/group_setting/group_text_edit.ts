import { nav } from "~/base/nav";
import { translate } from "~/base/text";
import { performAndTell } from "~/common/perform_and_tell";
import type { Action } from "~/store/event_bus";

const LENGTH = 30;

interface GroupTextEdit {
  readonly title: string;
  readonly subtitle?: string;
  readonly placeholder: string;
  readonly initText: string;
  readonly change: (text: string) => Action;
}

/** Opens a page for one of a group's names. It closes once the server has the new one. */
export function groupTextEdit({ change, ...page }: GroupTextEdit): void {
  const { id } = nav.push("/common/text_edit", {
    ...page,
    maxLength: LENGTH,
    maxLines: 1,
    onSave: async (typed: string) => {
      const text = typed.trim();
      const failed = translate("common.change_failed", "修改失败");
      const isSaved = text === page.initText || (await performAndTell(change(text), { failed })).ok;
      if (isSaved) nav.close(id);
    },
  });
}
