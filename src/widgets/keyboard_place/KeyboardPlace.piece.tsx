/*
 * Shows KeyboardPlace in the gallery, with a switch that opens its panel and an input that can
 * call the keyboard, so that one can watch the two take turns in the same place.
 */
import { Kept } from "~/gallery/Kept";
import { longName } from "~/gallery/people";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { KeyboardPlace } from "./KeyboardPlace";
import { PanelHandle } from "./PanelHandle";

export const piece = (
  <Kept initial={false}>
    {(isOpen, keep) => (
      <>
        <SwitchCell title="打开" isOn={isOpen} onChanged={keep} />
        <input placeholder={longName} style={{ padding: 16 }} />
        <KeyboardPlace panel={isOpen ? "panel" : undefined}>
          {() => (
            <>
              <PanelHandle />
              {longName}
            </>
          )}
        </KeyboardPlace>
      </>
    )}
  </Kept>
);
