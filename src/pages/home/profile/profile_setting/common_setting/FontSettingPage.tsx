/*
 * Lets the member try a text size on sample messages before the whole app takes it. The slider
 * changes just the local selection, which the sample messages follow through a data attribute. The
 * confirm button hands the selection to setFontSizeScale and returns to the home page; leaving in
 * another way drops it.
 */
import { type ReactNode, useState } from "react";
import { nav } from "~/base/nav";
import { showSuccessToast } from "~/base/toast";
import { AvatarImage } from "~/common/AvatarImage";
import { fontSizeScales, setFontSizeScale, useAppearance } from "~/common/appearance";
import { scaledSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getUser } from "~/store/entries/lookup";
import { ConfirmButton } from "~/widgets/ConfirmButton";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { Slider } from "~/widgets/Slider";
import logo from "../../../../../../assets/brand/logo.svg";
import styles from "./FontSettingPage.module.css";

/** How large texts are. The app follows once the member has confirmed the choice. */
export function FontSettingPage() {
  const { t } = useTranslation("pages.home.profile.profile_setting.common_setting.font_setting");
  // The id of this page's own entry in the navigator, needed to close just this page.
  const { id } = useEntry();
  const current = useAppearance().fontSizeScale;
  // Takes the present scale as its start on the first render; a later change of current does not
  // move the selection.
  const [selected, setSelected] = useState(current);
  const me = useStoreSelector((state) => getUser(state, state.profile.userId)?.userBase);
  const title = t("title", "字体大小");

  // With nothing changed, this page alone closes and no toast is shown. Otherwise the change is
  // started without waiting for it, the settings pages above /home are all left, and the toast
  // comes last, over the page the member returns to.
  const confirm = () => {
    if (selected === current) return nav.close(id);
    void setFontSizeScale(selected);
    nav.popUntil("/home");
    showSuccessToast(t("common.change_success", "修改成功"));
  };
  // Not derived from the selection, so the avatars keep their size while the texts beside them
  // grow or shrink.
  const avatarSize = scaledSize(40);
  const theirs = <AvatarImage src={logo} size={avatarSize} radius={4} />;
  // The slider works on positions in fontSizeScales, not on scales: position 0 is the first scale
  // and length - 1 the last. The selection must therefore be one of the list, or indexOf gives -1.
  // A position without a scale falls back to the present one. The marks above the slider have the
  // fixed scale at position 1, so they stay as they are during a drag.
  return (
    <PageNavBar title={title} safeArea actionViews={<ConfirmButton onTap={confirm} />}>
      <div className={styles.page}>
        <div className={styles.msgs} data-font-size={selected}>
          <Msg
            isMine
            avatar={
              <AvatarImage whose="user" image={me?.userAvatar} size={avatarSize} radius={4} />
            }
            text={t("preview", "预览聊天字体大小")}
          />
          <Msg avatar={theirs} text={t("drag", "拖动下面的滑块，可设置字体大小")} />
          <Msg
            avatar={theirs}
            text={t(
              "feedback",
              "设置后，会改变聊天中的字体大小。如果在使用过程中存在问题或意见，可反馈给{{appName}}客服团队。",
            )}
          />
        </div>
        <div className={styles.choice}>
          <div className={styles.marks} data-font-size={fontSizeScales[1]} aria-hidden>
            <span>A</span>
            <span>{t("standard", "标准")}</span>
            <span>A</span>
          </div>
          <Slider
            label={title}
            value={fontSizeScales.indexOf(selected)}
            max={fontSizeScales.length - 1}
            step={1}
            onDrag={(step) => setSelected(fontSizeScales[step] ?? current)}
          />
        </div>
      </div>
    </PageNavBar>
  );
}

/**
 * A sample message; without isMine it is styled as one from somebody else.
 */
function Msg(props: { isMine?: boolean; avatar: ReactNode; text: string }) {
  return (
    <div className={props.isMine ? styles.mine : styles.theirs}>
      {props.avatar}
      <p className={styles.bubble}>{props.text}</p>
    </div>
  );
}
