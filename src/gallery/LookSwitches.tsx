/*
 * Draws four rows of buttons: colour theme, theme mode, language and font scale. The current
 * values come from two hooks and a click goes straight to the matching setter, so nothing here
 * keeps a copy of the choice. The language row puts "system" before the tags.
 */
import {
  colorThemes,
  fontSizeScales,
  setColorTheme,
  setDarkMode,
  setFontSizeScale,
  themeModes,
  useAppearance,
} from "~/common/appearance";
import { languageTags, setLanguage, useLanguageSetting } from "~/common/language";
import styles from "./LookSwitches.module.css";

/** Turns the whole page into every look that a user can choose. */
export function LookSwitches() {
  const { theme, themeMode, fontSizeScale } = useAppearance();
  const language = useLanguageSetting();
  return (
    <div className={styles.switches}>
      <Choice values={colorThemes} current={theme} onChoose={setColorTheme} />
      <Choice values={themeModes} current={themeMode} onChoose={setDarkMode} />
      <Choice values={["system", ...languageTags]} current={language} onChoose={setLanguage} />
      <Choice values={fontSizeScales} current={fontSizeScale} onChoose={setFontSizeScale} />
    </div>
  );
}

interface ChoiceProps<V> {
  readonly values: readonly V[];
  readonly current: V;
  readonly onChoose: (value: V) => unknown;
}

/**
 * The value is key and label at once, so the values of a row must differ. Only the label loses
 * "-lumora"; `onChoose` still gets the whole value.
 */
function Choice<V extends string>({ values, current, onChoose }: ChoiceProps<V>) {
  return (
    <div className={styles.choice}>
      {values.map((value) => (
        <button
          key={value}
          type="button"
          aria-pressed={value === current}
          onClick={() => onChoose(value)}
        >
          {value.replace("-lumora", "")}
        </button>
      ))}
    </div>
  );
}
