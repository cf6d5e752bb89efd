/*
 * Offers two chat layouts, each with a small preview, and stores the choice as one boolean. Both
 * options read the same messageAlignRight, one of them negated, so exactly one is marked. A tap
 * goes to changeSettings and needs no confirming.
 */
import { useTranslation } from "~/common/useTranslation";
import { LookPanel } from "~/pages/home/profile/profile_setting/LookPanel";
import { changeSettings, useSettings } from "~/pages/home/profile/profile_setting/useSettings";
import { RadioPreviewOption } from "~/widgets/cell/RadioPreviewOption";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { AppearancePreview } from "./AppearancePreview";

/** On which side of a chat my own messages stand. */
export function MessageAlignmentSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.common_setting.message_alignment_setting",
  );
  const { messageAlignRight } = useSettings();
  // The flag concerns one's own messages: false keeps them on the left with the others, true moves
  // them to the right. Each preview gets a fixed ownSide, so it shows its option whatever is set
  // now, in the app's present theme and brightness.
  return (
    <PageNavBar title={t("message_alignment", "聊天展示模式")} safeArea>
      <LookPanel>
        <RadioPreviewOption
          vertical
          label={t("message_alignment.left", "消息气泡左对齐")}
          preview={<AppearancePreview ownSide="left" />}
          checked={!messageAlignRight}
          onSelect={() => changeSettings({ messageAlignRight: false })}
        />
        <RadioPreviewOption
          vertical
          label={t("message_alignment.left_and_right", "消息气泡左右分布")}
          preview={<AppearancePreview ownSide="right" />}
          checked={messageAlignRight}
          onSelect={() => changeSettings({ messageAlignRight: true })}
        />
      </LookPanel>
    </PageNavBar>
  );
}
