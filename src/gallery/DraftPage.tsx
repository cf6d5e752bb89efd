import { useCallback } from "react";
import { nav } from "~/base/nav";
import { showConfirmDialog } from "~/widgets/lm_dialog/app_dialog";
import { useBackRule, useController, useEntry } from "~/widgets/navigator/entry";
import { SimplePageFrame } from "~/widgets/page_frame/SimplePageFrame";
import styles from "./GalleryPage.module.css";

/** Outlives this page: it belongs to the gallery below. */
class Draft {
  text = "";
}

/** A page that asks before it is left by the back key, and finds its text again. */
export function DraftPage() {
  const entry = useEntry();
  const draft = useController("/gallery", Draft);
  const ask = useCallback(async () => {
    if (await showConfirmDialog({ title: "放弃编辑？" })) nav.close(entry.id);
  }, [entry]);
  useBackRule(ask);

  const keep = (text: string) => {
    draft.text = text;
  };
  return (
    <SimplePageFrame title="草稿">
      <input
        className={styles.piece}
        aria-label="草稿"
        placeholder="写点什么"
        defaultValue={draft.text}
        onChange={(event) => keep(event.target.value)}
      />
    </SimplePageFrame>
  );
}
