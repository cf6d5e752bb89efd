/*
 * Offers the languages of the app and, ahead of them, the choice to follow the system. A tap
 * passes the language to setLanguage at once, and the mark follows the value that
 * useLanguageSetting returns.
 */
import { languageTags, setLanguage, useLanguageSetting } from "~/common/language";
import { useTranslation } from "~/common/useTranslation";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { CheckCell } from "~/widgets/cell/CheckCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { languageNames } from "./choices";

export function LanguageSettingPage() {
  const { t } = useTranslation(
    "pages.home.profile.profile_setting.common_setting.language_setting",
  );
  const current = useLanguageSetting();
  const names = languageNames();
  // "system" is a setting but not a language tag, so it is put in front of languageTags by hand.
  return (
    <PageNavBar title={t("title", "显示语言")} safeArea>
      <CellGroup>
        {(["system", ...languageTags] as const).map((language) => (
          <CheckCell
            key={language}
            title={names[language]}
            checked={language === current}
            onTap={() => void setLanguage(language)}
          />
        ))}
      </CellGroup>
    </PageNavBar>
  );
}
