/*
 * Shows two options side by side that share one kept choice, "a" at first. Each compares itself
 * with it, so choosing one clears the other.
 */
import { row } from "~/gallery/arrange";
import { Kept } from "~/gallery/Kept";
import { CountBadge } from "~/widgets/badge/CountBadge";
import { RadioPreviewOption } from "./RadioPreviewOption";

export const piece = row(
  <Kept initial="a">
    {(chosen, choose) =>
      ["a", "b"].map((option) => (
        <RadioPreviewOption
          key={option}
          label={`样式 ${option}`}
          preview={<CountBadge count={8} muted={option === "b"} />}
          checked={option === chosen}
          onSelect={() => choose(option)}
          vertical
        />
      ))
    }
  </Kept>,
);
