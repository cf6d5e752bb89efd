/*
 * Shows a panel with a long title and two rows, open at first. The panel doesn't remember whether
 * it is open, so `Kept` holds that and each tap turns it round.
 */
import { iconDriveQuick } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { Kept } from "~/gallery/Kept";
import { longName } from "~/gallery/people";
import { FoldingPanel } from "./FoldingPanel";
import { TapRow } from "./TapRow";

export const piece = (
  <Kept initial={true}>
    {(isOpen, keep) => (
      <FoldingPanel
        icon={<LmIcon icon={iconDriveQuick} />}
        title={longName}
        isOpen={isOpen}
        onTap={() => keep(!isOpen)}
      >
        <TapRow kind="setting">第一行</TapRow>
        <TapRow kind="setting">第二行</TapRow>
      </FoldingPanel>
    )}
  </Kept>
);
