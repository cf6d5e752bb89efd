import type { KeptHome } from "~/api/kept_home";
import { KeptHomePage } from "~/pages/home/KeptHomePage";
import logo from "../../../assets/brand/logo.svg";
import styles from "./SplashPage.module.css";

/** Shows while the app loads: who is signed in sees their home as it was last. */
export function SplashPage({ home }: { home?: KeptHome }) {
  if (home) return <KeptHomePage home={home} />;
  return (
    <div className={styles.page}>
      <img src={logo} alt="" width={150} height={150} />
    </div>
  );
}
