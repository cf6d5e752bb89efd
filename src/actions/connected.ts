import { action } from "~/store/event_bus";

/** The connection stands, for the first time or again. */
export class ConnectedAction extends action() {}

/** What came while there was no connection has been received too. */
export class CaughtUpAction extends action() {}
