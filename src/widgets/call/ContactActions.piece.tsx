/*
 * Shows the actions for three users, one of them not allowed.
 */
import { ContactActions } from "./ContactActions";

export const piece = (
  <>
    <ContactActions userId="ann" />
    <ContactActions userId="max" isAllowed={false} />
    <ContactActions userId="me" />
  </>
);
