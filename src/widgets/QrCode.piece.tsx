/*
 * Draws the code for a long name, with a label for screen readers.
 */
import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { QrCode } from "./QrCode";

export const piece = row(<QrCode text={longName} label="二维码" />);
