import { absoluteBackendUrl } from "~/api";
import type * as dto from "~/dto";
import type { RequestAddress } from "./messages";

/** An address in the form in which workers get it. */
export function requestAddress({ url, method, header }: dto.RequestUrl): RequestAddress {
  return { url: absoluteBackendUrl(url), method, header };
}
