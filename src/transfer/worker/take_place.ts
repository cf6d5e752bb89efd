import { shortRequestSize } from "~/transfer/limits";

/**
 * Browsers open six connections to one server. Long requests on all of them would hold up whatever else
 * the app asks for, so no more than these run at the same time, in all threads together.
 */
const places = ["transfer 1", "transfer 2", "transfer 3", "transfer 4"];
/** Leaves one free for pictures and messages, however many files the member moves. */
const patientPlaces = places.slice(1);

/**
 * Waits until a request for so many bytes may begin. What it gives has to be called afterwards. Short ones
 * need no place, unless one follows the other for long.
 */
export function takePlace(
  size: number,
  isPatient: boolean,
  signal: AbortSignal,
): Promise<() => void> {
  return new Promise((begin, fail) => {
    if (size < shortRequestSize && !isPatient) return begin(() => {});
    const search = new AbortController();
    const giveUp = () => {
      search.abort();
      fail(signal.reason);
    };
    const take = () => {
      if (search.signal.aborted) return undefined; // another one was free too
      search.abort();
      signal.removeEventListener("abort", giveUp);
      return new Promise<void>(begin);
    };
    if (signal.aborted) return giveUp();
    signal.addEventListener("abort", giveUp);
    for (const place of isPatient ? patientPlaces : places) {
      navigator.locks
        .request(place, { signal: search.signal }, take)
        .catch((error) => search.signal.aborted || fail(error));
    }
  });
}
