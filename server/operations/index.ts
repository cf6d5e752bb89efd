import type { GuestOperations, Operations } from "../operation";
import { clientGuestOperations, clientOperations } from "./client";
import { msgOperations } from "./msg";
import { sessionGuestOperations } from "./session";

export const guestOperations: GuestOperations = {
  ...clientGuestOperations,
  ...sessionGuestOperations,
};

export const operations: Operations = {
  ...clientOperations,
  ...msgOperations,
};
