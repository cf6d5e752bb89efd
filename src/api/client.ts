/** The calls to the server, one typed function for each remote procedure. */
import { logError, logInfo } from "~/base/log";
import * as dto from "~/dto";
import { type ApiError, toApiError, unknownError } from "./api_error";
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

export type ApiClient<Failed> = {
  readonly [P in RemoteProcedure]: (
    request: RequestOf<P>,
    /** Takes the place of the standard handler for this call. */
    onError?: ApiErrorHandler,
  ) => Promise<ResponseOf<P> | Failed>;
};

/** `await defaultApiClient.msgGet({ msgIdList })`: the answer, or nothing when the call failed. */
export const defaultApiClient: ApiClient<undefined> = apiClient(async (method, request, onError) =>
  callApi(method, request, onError).catch(() => undefined),
);
/** The same, but a failure is raised, as `ApiError` when the server refused. */
export const throwingApiClient: ApiClient<never> = apiClient(callApi);

let standardErrorHandler: ApiErrorHandler | undefined;

export function setStandardErrorHandler(handler: ApiErrorHandler | undefined): void {
  standardErrorHandler = handler;
}

async function callApi<P extends RemoteProcedure>(
  method: P,
  request: RequestOf<P>,
  onError = standardErrorHandler,
): Promise<ResponseOf<P>> {
  for (let repeated = false; ; repeated = true) {
    const worker = runningApiWorker();
    if (!worker) throw unknownError();
    try {
      const response = await worker.callApi({
        method,
        content: encodeRequestContent(method, request),
      });
      const answer = responseOf(method, dto.decode(dto.ResponseSchema, response));
      if (answer) return answer;
      throw new Error(`${method} was answered with something else`);
    } catch (failure) {
      const error = toApiError(failure);
      if (failure === error) logInfo(`${method} failed with ${error.code}`);
      else logError(`${method} failed`, failure);
      const retry = await onError?.(error);
      if (!retry || repeated) throw failure;
    }
  }
}

/** Makes a typed function of each remote procedure, for one of the roads to the server. */
export function apiClient<Failed>(
  call: <P extends RemoteProcedure>(
    method: P,
    request: RequestOf<P>,
    onError?: ApiErrorHandler,
  ) => Promise<ResponseOf<P> | Failed>,
): ApiClient<Failed> {
  const entries = remoteProcedures.map((method) => [
    method,
    (request: RequestOf<typeof method>, onError?: ApiErrorHandler) =>
      call(method, request, onError),
  ]);
  return Object.fromEntries(entries);
}
