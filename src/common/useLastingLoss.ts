import { useEffect, useState } from "react";

/** Most interruptions are over before anybody needs to know. */
const PATIENCE_MS = 8000;

/** Whether a connection has been away for so long that one should hear of it. `undefined` is no news. */
export function useLastingLoss(connection: "connected" | "lost" | undefined): boolean {
  const [isTold, setTold] = useState(false);
  useEffect(() => {
    if (connection === "connected") setTold(false);
    if (connection !== "lost") return;
    const timer = setTimeout(() => setTold(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [connection]);
  return isTold;
}
