/** Where every request arrives, over either road, and is answered by its operation. */
import { setTimeout as delay } from "node:timers/promises";
import * as dto from "../../src/dto";
import type { Caller, OperationName } from "../operation";
import { guestOperations, operations } from "../operations";
import { validToken } from "../operations/session";
import { Refusal } from "../refusal";
import type { Login } from "../world/login";
import type { World } from "../world/world";

export interface ReceivedRequest {
  readonly method: OperationName;
  /** What the operation was given. */
  readonly content: unknown;
  /** The whole request, with token, device and time. */
  readonly request: dto.Request;
  readonly over: "http" | "socket";
  readonly receivedAt: number;
}

/** What a test does to the answers of one operation. */
export interface Interference {
  /** Waits before the operation runs. */
  readonly delayMs?: number;
  /** Runs the operation, but its answer gets lost. */
  readonly drop?: boolean;
  /** Refuses with this code; the operation doesn't run. */
  readonly fail?: number;
  /** How many requests it meets; all when not given. */
  readonly times?: number;
}

type AnyOperation = (caller: unknown, request: unknown) => unknown;

export class Switchboard {
  readonly requests: ReceivedRequest[] = [];
  private readonly interferences = new Map<string, { left: number; with: Interference }>();

  constructor(
    private readonly world: World,
    private readonly log: (line: string) => void,
  ) {}

  interfere(method: OperationName, interference: Interference): void {
    this.interferences.set(method, { left: interference.times ?? Infinity, with: interference });
  }

  /** No answer at all when a test wants it lost. */
  async answer(
    request: dto.Request,
    over: ReceivedRequest["over"],
    login?: Login,
  ): Promise<dto.Response | undefined> {
    const { operation } = request.content;
    if (!operation.case) {
      this.log(`request without a known operation: content type ${request.contentType}`);
      return response(request.contentType, undefined, new Refusal("不支持的操作"));
    }
    const method = operation.case.replace(/Req$/, "") as OperationName;
    const content = operation.value;
    this.requests.push({ method, content, request, over, receivedAt: Date.now() });

    const { delayMs, drop, fail } = this.interferenceFor(method) ?? {};
    if (delayMs) await delay(delayMs);
    const outcome = await this.outcomeOf(method, content, () => {
      if (fail !== undefined) throw new Refusal("操作失败", fail);
      const { deviceInfo, clientInfo } = request;
      const guest = { world: this.world, deviceInfo, clientInfo };
      if (method in guestOperations) return guest;
      const caller = login ?? validToken(this.world, request.userAuthToken).login;
      return { ...guest, me: caller.member, login: caller } satisfies Caller;
    });
    return drop ? undefined : response(request.contentType, method, outcome);
  }

  /** The operation's answer, or why there is none. */
  private async outcomeOf(method: OperationName, content: unknown, callerOf: () => unknown) {
    const run = (guestOperations[method] ?? operations[method]) as AnyOperation | undefined;
    try {
      if (!run) {
        this.log(`unknown operation: ${method}`);
        throw new Refusal(`服务器不支持此操作：${method}`);
      }
      return (await run(callerOf(), content)) as object;
    } catch (error) {
      if (error instanceof Refusal) return error;
      this.log(`${method} failed: ${error instanceof Error ? error.stack : error}`);
      return new Refusal("服务器内部错误");
    }
  }

  private interferenceFor(method: string): Interference | undefined {
    const entry = this.interferences.get(method);
    if (!entry || entry.left <= 0) return undefined;
    entry.left--;
    return entry.with;
  }
}

function response(contentType: dto.ContentType, method: string | undefined, outcome: object) {
  if (outcome instanceof Refusal) {
    const { code, message } = outcome;
    return dto.make(dto.ResponseSchema, { contentType, bizCode: code, bizMsg: message });
  }
  const operation = { case: `${method}Resp`, value: outcome } as dto.ResponseContent["operation"];
  return dto.make(dto.ResponseSchema, { contentType, content: { operation }, bizCode: 0 });
}
