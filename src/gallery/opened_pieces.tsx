/*
 * Builds rows of buttons for views that can't simply stand on the gallery page because they cover
 * or replace it. Making the record opens nothing: each button opens its dialog, sheet or page when
 * tapped. Where the answer matters, it ends in `tell`: the "confirm" and "sheet" buttons await it,
 * while the text pages hand over `tell` as their `onSave`. The other buttons drop what comes back.
 */
import type { ComponentType, ReactNode } from "react";
import { nav } from "~/base/nav";
import { showInfoToast } from "~/base/toast";
import { iconEdit } from "~/common/icons";
import { showAppDialog, showConfirmDialog, showInfoDialog } from "~/widgets/lm_dialog/app_dialog";
import {
  type LegalDialogProps,
  LegalPrivacyUpdateDialog,
  LegalTermsUpdateDialog,
  SplashLegalAggrementConfirmDialog,
  SplashLegalAggrementDialog,
} from "~/widgets/lm_dialog/legal_dialogs";
import { showActionSheet } from "~/widgets/sheet/action_sheet";
import { button, row } from "./arrange";
import { longName } from "./people";

/**
 * `String` lets any answer through, also one that isn't text: `false` is shown as "false" and
 * `undefined` as "undefined".
 */
const tell = (answer: unknown) => showInfoToast(String(answer));
/**
 * Takes the dialog as a component, since the four legal ones share their props. Whatever the user
 * answers, the dialog just closes: the answer isn't passed on to `close`, and nothing here records
 * a consent, so each can be opened again and again.
 */
const legal = (label: string, Dialog: ComponentType<LegalDialogProps>) =>
  button(label, () => showAppDialog((close) => <Dialog onAnswer={() => close()} />));

/** What opens above the page, or in its place. */
export const openedPieces: Readonly<Record<string, ReactNode>> = {
  Dialog: row(
    button("confirm", async () =>
      tell(await showConfirmDialog({ title: "退出登录？", content: longName })),
    ),
    button("only a title", () => showConfirmDialog({ title: "退出登录？", confirmText: "退出" })),
    button("tell", () => showInfoDialog("温馨提醒", "你的设备时间与服务器时间相差较大。")),
  ),
  LegalDialog: row(
    legal("guide", SplashLegalAggrementDialog),
    legal("second chance", SplashLegalAggrementConfirmDialog),
    legal("new terms", LegalTermsUpdateDialog),
    legal("new privacy policy", LegalPrivacyUpdateDialog),
  ),
  ActionSheet: row(
    button("sheet", async () =>
      tell(
        await showActionSheet([
          { label: "1.0x", checked: true, onTap: () => 1 },
          { label: "编辑", icon: iconEdit, onTap: () => 2 },
          { label: "解散", tone: "danger", onTap: () => 3 },
          { label: "没有权限", tone: "quiet" },
        ]),
      ),
    ),
    button("long sheet", () =>
      showActionSheet(
        Array.from({ length: 25 }, (_, day) => ({ label: `${day + 1}天内有效`, onTap() {} })),
      ),
    ),
  ),
  Page: row(
    button("one line", () =>
      nav.push("/common/text_edit", {
        title: "群昵称",
        subtitle: longName,
        hint: "昵称修改后，只会在此群内显示。",
        initText: "小张",
        maxLength: 30,
        maxLines: 1,
        onSave: tell,
      }),
    ),
    button("some lines", () =>
      nav.push("/common/text_edit", {
        title: longName,
        placeholder: "本群已开启进群确认，可留言填写进群原因",
        saveText: "确定",
        maxLength: 150,
        maxLines: 5,
        onSave: tell,
      }),
    ),
    button("draft", () => nav.push("/gallery/draft")),
    button("web", () => nav.push("/common/webview", { url: "https://lumora.example.com" })),
    button("script", () =>
      nav.push("/common/webview", { url: "javascript:document.title='taken over'" }),
    ),
    button("error page", () => nav.push("/gallery/broken")),
  ),
};
