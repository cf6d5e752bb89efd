/*
 * Shows the band twice: as a short notice, then with a long text and a tap.
 */
import { tell } from "~/gallery/arrange";
import { AlertBand } from "./AlertBand";

export const piece = (
  <>
    <AlertBand text="断线重连中，请稍后..." />
    <AlertBand
      text="The connection is lost. Check the network settings of this device, and those of whoever shares it."
      onTap={() => tell("try again")}
    />
  </>
);
