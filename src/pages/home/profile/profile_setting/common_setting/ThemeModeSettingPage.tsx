/*
 * Sets the brightness of the app through one value with three states, shown as a switch and two
 * previews. The switch stands for "system"; while it is off, the previews let the member pick
 * light or dark. Each change goes straight to setDarkMode, and the page is drawn again from
 * useAppearance.
 */
import { setDarkMode, useAppearance } from "~/common/appearance";
import { useTranslation } from "~/common/useTranslation";
import { LookPanel } from "~/pages/home/profile/profile_setting/LookPanel";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { RadioPreviewOption } from "~/widgets/cell/RadioPreviewOption";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { AppearancePreview } from "./AppearancePreview";
import { themeModeNames } from "./choices";

/** Light or dark, or as the device has it. */
export function ThemeModeSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.common_setting.theme_mode_setting",
  );
  const { themeMode } = useAppearance();
  const names = themeModeNames();
  // Derived and not kept as state, so the switch and the previews cannot disagree.
  const followsSystem = themeMode === "system";
  // Turning the switch off needs a definite value and takes "light", even if the device is dark at
  // that moment. The previews then appear with light marked.
  return (
    <PageNavBar title={t("title", "深色模式")} safeArea>
      <CellGroup>
        <SwitchCell
          title={names.system}
          isOn={followsSystem}
          onChanged={(isOn) => setDarkMode(isOn ? "system" : "light")}
        />
      </CellGroup>
      {!followsSystem && (
        <LookPanel>
          {(["light", "dark"] as const).map((brightness) => (
            <RadioPreviewOption
              key={brightness}
              vertical
              label={names[brightness]}
              preview={<AppearancePreview brightness={brightness} />}
              checked={brightness === themeMode}
              onSelect={() => setDarkMode(brightness)}
            />
          ))}
        </LookPanel>
      )}
    </PageNavBar>
  );
}
