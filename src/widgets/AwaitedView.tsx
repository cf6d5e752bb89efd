import type { LoadFailure } from "~/common/paged_loading";
import { useTranslation } from "~/common/useTranslation";
import styles from "./AwaitedView.module.css";
import { EmptyHint } from "./EmptyHint";
import { TapRow } from "./TapRow";

/** As many as the highest phone shows. */
const rows = Array.from({ length: 14 }, (_, row) => row);

/** Holds the place of a list or page that is on its way, and offers another try once that has failed. */
export function AwaitedView({ failure }: { failure?: LoadFailure }) {
  const { t } = useTranslation("common");
  if (failure) {
    return (
      <EmptyHint
        text={t("common.load_failed", "加载失败")}
        detail={failure.reason}
        button={{ label: t("common.retry", "重试"), onTap: failure.retry }}
      />
    );
  }
  return (
    <div className={styles.rows} aria-busy>
      {rows.map((row) => (
        <AwaitedRow key={row} />
      ))}
    </div>
  );
}

/** Holds the place of a row whose record is on its way. */
export function AwaitedRow() {
  return (
    <TapRow>
      <AwaitedCell />
    </TapRow>
  );
}

/** The same inside of a row that shows something else, too. */
export function AwaitedCell() {
  return (
    <>
      <span className={styles.picture} />
      <span className={styles.lines} />
    </>
  );
}
