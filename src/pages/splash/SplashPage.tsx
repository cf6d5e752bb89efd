import logo from "../../../assets/brand/logo.svg";
import styles from "./SplashPage.module.css";

/** Shows while the app finds out where the user goes. */
export function SplashPage() {
  return (
    <div className={styles.page}>
      <img src={logo} alt="" width={150} height={150} />
    </div>
  );
}
