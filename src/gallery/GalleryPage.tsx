/*
 * Draws the switches for the look first and then one section per entry of `pieces`, in that list's
 * order, so one click restyles everything on the page together.
 */
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import styles from "./GalleryPage.module.css";
import { LookSwitches } from "./LookSwitches";
import { pieces } from "./pieces";

export function GalleryPage() {
  return (
    <PageNavBar title="Gallery" subtitle="Every shared piece, with awkward content">
      <LookSwitches />
      {pieces.map(({ name, piece }) => (
        <section key={name} data-piece={name} className={styles.piece}>
          <h2 className={styles.name}>{name}</h2>
          {piece}
        </section>
      ))}
    </PageNavBar>
  );
}
