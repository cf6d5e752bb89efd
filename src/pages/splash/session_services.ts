export type SessionServices = typeof import("./session_start");

let services: Promise<SessionServices> | undefined;

/**
 * The protocol, the store and the actions, loaded and started once. They are too much for the first
 * screen, so what shows there asks for them when it needs them.
 */
export function sessionServices(): Promise<SessionServices> {
  services ??= start().catch((error) => {
    services = undefined; // the next one who needs them tries again
    throw error;
  });
  return services;
}

async function start(): Promise<SessionServices> {
  const loaded = await import("./session_start");
  await loaded.sessionServicesStart();
  return loaded;
}
