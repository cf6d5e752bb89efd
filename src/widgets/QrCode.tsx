import encodeQR from "qr";
import styles from "./QrCode.module.css";

interface QrCodeProps {
  readonly text: string;
  /** What it is for, for screen readers. */
  readonly label: string;
}

/** As wide as the place it gets. It is dark on white in every look, or phones couldn't read it. */
export function QrCode({ text, label }: QrCodeProps) {
  const rows = encodeQR(text, "raw", { ecc: "quartile", border: 3 });
  const modules = rows.flatMap((row, y) =>
    row.flatMap((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : [])),
  );
  return (
    <svg
      role="img"
      aria-label={label}
      className={styles.code}
      viewBox={`0 0 ${rows.length} ${rows.length}`}
      shapeRendering="crispEdges"
    >
      <path d={modules.join("")} />
    </svg>
  );
}
