import { useLayoutEffect, useState } from "react";

/** The milliseconds until then by this device's clock, told anew every second. */
export function useCountdown(deadlineMs = 0): number {
  const [remainingMs, setRemainingMs] = useState(0);

  // Before anything is painted, or the end of the last count would show for a moment.
  useLayoutEffect(() => {
    const count = () => {
      const leftMs = Math.max(0, deadlineMs - Date.now());
      setRemainingMs(leftMs);
      if (leftMs === 0) clearInterval(timer);
    };
    const timer = setInterval(count, 1000);
    count();
    return () => clearInterval(timer);
  }, [deadlineMs]);

  return remainingMs;
}
