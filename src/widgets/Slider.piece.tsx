/*
 * Starts at 30 of 100 and moves with the value that each drag reports.
 */
import { Kept } from "~/gallery/Kept";
import { Slider } from "./Slider";

export const piece = (
  <Kept initial={30}>
    {(value, keep) => (
      <div style={{ padding: 16, color: "var(--lm-color-primary-6)" }}>
        <Slider label="30" value={value} max={100} onDrag={keep} />
      </div>
    )}
  </Kept>
);
