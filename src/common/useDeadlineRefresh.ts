import { useEffect, useState } from "react";
import { serverNowMs } from "~/base/clock";

/** Whether this moment of the server's time still lies ahead; the view is drawn again once it has passed. */
export function useDeadlineRefresh(deadlineMs: bigint | undefined): boolean {
  const deadline = Number(deadlineMs ?? 0);
  const [, setPassed] = useState(0);

  useEffect(() => {
    const remaining = deadline - serverNowMs();
    // Longer than a timer can wait; such a view doesn't live that long either.
    if (remaining <= 0 || remaining > 0x7fffffff) return;
    const timer = setTimeout(() => setPassed(deadline), remaining + 1000);
    return () => clearTimeout(timer);
  }, [deadline]);

  return deadline > serverNowMs();
}
