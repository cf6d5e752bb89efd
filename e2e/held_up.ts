/** For what waits until the test lets it go on: `server.interfere("msgSend", { until })`. */
export function heldUp(): { until: Promise<void>; goOn: () => void } {
  let goOn = () => {};
  const until = new Promise<void>((resolve) => {
    goOn = resolve;
  });
  return { until, goOn };
}
