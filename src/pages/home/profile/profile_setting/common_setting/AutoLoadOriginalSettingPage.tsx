/*
 * Offers three choices for loading originals and marks the one in the settings. There is no local
 * state and no confirming: a tap goes to changeSettings, and the mark moves when useSettings gives
 * the new value.
 */
import { useTranslation } from "~/common/useTranslation";
import { changeSettings, useSettings } from "~/pages/home/profile/profile_setting/useSettings";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { CheckCell } from "~/widgets/cell/CheckCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { autoLoadNames } from "./choices";

/** On which networks a viewed picture loads its original by itself. */
export function AutoLoadOriginalSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.common_setting.auto_load_original_setting",
  );
  const current = useSettings().mobileAutoLoadOriginalImage;
  const names = autoLoadNames();
  // The three literals are both the stored values and the keys of autoLoadNames, so a new choice
  // must be added in both places.
  return (
    <PageNavBar title={t("title", "查看图片时自动加载原图")} safeArea>
      <CellGroup>
        {(["all", "wifi", "none"] as const).map((networks) => (
          <CheckCell
            key={networks}
            title={names[networks]}
            checked={networks === current}
            onTap={() => changeSettings({ mobileAutoLoadOriginalImage: networks })}
          />
        ))}
      </CellGroup>
    </PageNavBar>
  );
}
