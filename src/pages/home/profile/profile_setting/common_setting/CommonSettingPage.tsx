/*
 * Gathers the general settings in two groups. Choices with several values lead to a page of their
 * own, and most of those rows show the present value by its name from the tables in choices; on
 * and off settings are switched right here through changeSettings. Language, appearance and the
 * remaining settings come from three separate hooks. One switch depends on the device and appears
 * once its audio outputs are known.
 */
import { nav } from "~/base/nav";
import { useAppearance } from "~/common/appearance";
import { useLanguageSetting } from "~/common/language";
import { useAwaited } from "~/common/useAwaited";
import { useTranslation } from "~/common/useTranslation";
import { changeSettings, useSettings } from "~/pages/home/profile/profile_setting/useSettings";
import { platform } from "~/platform";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { autoLoadNames, languageNames, themeModeNames, themeNames } from "./choices";

/** How the app speaks, looks and behaves. */
export function CommonSettingPage() {
  const { t } = useTranslation("pages.home.profile.profile_setting.common_setting");
  const { themeMode, theme } = useAppearance();
  const language = useLanguageSetting();
  const settings = useSettings();
  // The outputs come from a promise, so there may be no list yet when the page is first drawn.
  const outputs = useAwaited(() => platform.audioOutputs(), []);
  // Without a list this is undefined, which hides the switch just as false does. An output counts
  // as earpiece by its deviceId alone.
  const hasEarpiece = outputs?.some(({ deviceId }) => deviceId === "earpiece");
  // The name tables are functions called while rendering, so the values are translated anew on
  // each render. In the switches the parameter of onChanged bears the name of the setting, and the
  // shorthand { enableTime24hFormat } makes that name the key to change; renaming the parameter
  // alone would change another key. The rows for font size and message alignment show no value,
  // and their present choice is seen on their own pages.
  return (
    <PageNavBar title={t("title", "通用")} safeArea>
      <CellGroup>
        <ListCell
          title={t("language", "显示语言")}
          value={languageNames()[language]}
          valueWhole
          onTap={() => nav.push("/home/profile/setting/common/language")}
        />
        <ListCell
          title={t("dark_mode", "黑夜模式")}
          value={themeModeNames()[themeMode]}
          valueWhole
          onTap={() => nav.push("/home/profile/setting/common/themeMode")}
        />
        <ListCell
          title={t("theme", "主题")}
          value={themeNames()[theme]}
          valueWhole
          onTap={() => nav.push("/home/profile/setting/common/theme")}
        />
        <ListCell
          title={t("font_size", "字体大小")}
          onTap={() => nav.push("/home/profile/setting/common/font")}
        />
        <ListCell
          title={t("message_alignment", "聊天展示模式")}
          onTap={() => nav.push("/home/profile/setting/common/messageAlignment")}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          title={t("auto_load_original", "查看图片时自动加载原图")}
          value={autoLoadNames()[settings.mobileAutoLoadOriginalImage]}
          valueWhole
          onTap={() => nav.push("/home/profile/setting/common/autoLoadOriginal")}
        />
        <SwitchCell
          title={t("enable_time_24h_format", "24 小时制")}
          isOn={settings.enableTime24hFormat}
          onChanged={(enableTime24hFormat) => changeSettings({ enableTime24hFormat })}
        />
        <SwitchCell
          title={t("enable_landscape", "允许横屏")}
          isOn={settings.enableMobileLandscape}
          onChanged={(enableMobileLandscape) => changeSettings({ enableMobileLandscape })}
        />
        {hasEarpiece && (
          <SwitchCell
            title={t("use_handset_play_audio", "使用听筒播放语音")}
            isOn={settings.playAudioByMobileEarpiece}
            onChanged={(playAudioByMobileEarpiece) => changeSettings({ playAudioByMobileEarpiece })}
          />
        )}
      </CellGroup>
    </PageNavBar>
  );
}
