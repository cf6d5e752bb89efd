/** The calls to the server, one typed function for each remote procedure. */
import { logError, logInfo } from "~/base/log";
import * as dto from "~/dto";
import { type ApiError, toApiError } from "./api_error";
import { runningApiWorker } from "./api_worker";
import {
  encodeRequestContent,
  type RemoteProcedure,
  type RequestOf,
  type ResponseOf,
  remoteProcedures,
  responseOf,
} from "./procedures";

/** Hears of a failed call, and may answer that it is worth repeating. */
export type ApiErrorHandler = (error: ApiError) => Promise<ApiRetry | undefined>;
export interface ApiRetry {
  readonly retry: true;
}

export type ApiClient = {
  readonly [P in RemoteProcedure]: (
    request: RequestOf<P>,
    /** Takes the place of the standard handler for this call. */
    onError?: ApiErrorHandler,
  ) => Promise<ResponseOf<P> | undefined>;
};

/** `await defaultApiClient.msgGet({ msgIdList })`: the answer, or nothing when the call failed. */
export const defaultApiClient = apiClient({ throwOnError: false });
/** The same, but a failure is raised, as `ApiError` when the server refused. */
export const throwingApiClient = apiClient({ throwOnError: true });

let standardErrorHandler: ApiErrorHandler | undefined;

export function setStandardErrorHandler(handler: ApiErrorHandler | undefined): void {
  standardErrorHandler = handler;
}

/** Gives nothing at once while no connection worker runs. */
export async function callApi<P extends RemoteProcedure>(
  method: P,
  request: RequestOf<P>,
  { throwOnError, onError }: { throwOnError: boolean; onError?: ApiErrorHandler },
): Promise<ResponseOf<P> | undefined> {
  for (let repeated = false; ; repeated = true) {
    const worker = runningApiWorker();
    if (!worker) return undefined;
    try {
      const response = await worker.callApi({
        method,
        content: encodeRequestContent(method, request),
      });
      return responseOf(method, dto.decode(dto.ResponseSchema, response));
    } catch (failure) {
      const error = toApiError(failure);
      if (failure === error) logInfo(`${method} failed with ${error.code}`);
      else logError(`${method} failed`, failure);
      const retry = await (onError ?? standardErrorHandler)?.(error);
      if (retry && !repeated) continue;
      if (throwOnError) throw failure;
      return undefined;
    }
  }
}

function apiClient({ throwOnError }: { throwOnError: boolean }): ApiClient {
  const entries = remoteProcedures.map((method) => [
    method,
    (request: RequestOf<typeof method>, onError?: ApiErrorHandler) =>
      callApi(method, request, { throwOnError, onError }),
  ]);
  return Object.fromEntries(entries);
}
