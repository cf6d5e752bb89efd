/*
 * Shows one preview for each colour theme and applies a theme as soon as it is tapped. The list
 * comes from colorThemes and the labels from themeNames, while the mark follows the theme in
 * useAppearance.
 */
import { colorThemes, setColorTheme, useAppearance } from "~/common/appearance";
import { useTranslation } from "~/common/useTranslation";
import { LookPanel } from "~/pages/home/profile/profile_setting/LookPanel";
import { RadioPreviewOption } from "~/widgets/cell/RadioPreviewOption";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { AppearancePreview } from "./AppearancePreview";
import { themeNames } from "./choices";

export function ThemeSettingPage() {
  const { t } = useTranslation("pages.home.profile.profile_setting.common_setting.theme_setting");
  const current = useAppearance().theme;
  const names = themeNames();
  // Each preview gets its own theme but no brightness, so all of them share the app's present
  // mode. The tabs are shown here, unlike in the other previews of settings.
  return (
    <PageNavBar title={t("title", "主题")} safeArea>
      <LookPanel>
        {colorThemes.map((theme) => (
          <RadioPreviewOption
            key={theme}
            vertical
            label={names[theme]}
            preview={<AppearancePreview theme={theme} showTabs />}
            checked={theme === current}
            onSelect={() => void setColorTheme(theme)}
          />
        ))}
      </LookPanel>
    </PageNavBar>
  );
}
