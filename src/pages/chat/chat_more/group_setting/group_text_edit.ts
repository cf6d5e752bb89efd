import { nav } from "~/base/nav";
import { translate } from "~/base/text";
import { showErrorToast } from "~/base/toast";
import type { Action } from "~/store/event_bus";
import { perform } from "~/store/store";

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
      if (text !== page.initText) {
        const { ok, reason } = await perform(change(text));
        if (!ok) {
          showErrorToast(reason ?? translate("common.change_failed", "修改失败"));
          return;
        }
      }
      nav.close(id);
    },
  });
}
