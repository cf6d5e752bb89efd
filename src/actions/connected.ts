import { action } from "../store/event_bus";

/** The connection stands, for the first time or again. */
export class ConnectedAction extends action() {}
