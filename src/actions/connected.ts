import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";

/** The connection stands, for the first time or again. */
export class ConnectedAction extends action() {}

/** What came while there was no connection has been received too. */
export class CaughtUpAction extends action() {}

let connected = () => {};
let nextConnection: Promise<void>;
connectionAwait();

export function connectedReducersRegister() {
  connectionAwait();
  registerReducer(ConnectedAction, () => {
    connected();
    connectionAwait();
  });
}

function connectionAwait(): void {
  nextConnection = new Promise((resolve) => {
    connected = resolve;
  });
}

/** Waits for the connection to stand anew. It does so soon after each call that gets lost. */
export function reconnected(): Promise<void> {
  return nextConnection;
}

/**
 * For what a session can't do without. While `load` gives nothing, it got lost and is repeated over each
 * new connection.
 */
export function untilLoaded(load: () => Promise<unknown>): () => Promise<void> {
  let isRepeatDue = false;
  return async () => {
    // The next connection may come before the load has failed.
    let connection = nextConnection;
    while (!(await load()) && !isRepeatDue) {
      isRepeatDue = true;
      await connection;
      isRepeatDue = false;
      connection = nextConnection;
    }
  };
}
