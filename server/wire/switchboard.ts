/** Where every request arrives, over either road, and is answered by its operation. */
import { setTimeout as delay } from "node:timers/promises";
import { contentTypeOf } from "~/api/procedures";
import * as dto from "~/dto";
import type { Guest, OperationName, Requests, Responses } from "../operation";
import { guestOperations, operations } from "../operations";
import { loginWithToken, signedIn } from "../operations/session";
import { Refusal } from "../refusal";
import type { Login } from "../world/login";
import type { World } from "../world/world";
import type { OpenedRequest } from "./envelope";

export interface ReceivedRequest {
  readonly method: OperationName;
  /** What the operation was given. */
  readonly content: unknown;
  /** The whole request, with token, device and time. */
  readonly request: dto.Request;
  readonly size: number;
  readonly over: "http" | "socket";
}

/** What the server says by itself, to members and to those in a room. */
type PushName = "msgPushByUser" | "rtcRoomMsgPush";

/** What a test does to the answers of one operation, or to the pushes. */
export interface Interference {
  /** Waits before the operation runs, or the push goes out. */
  readonly delayMs?: number;
  /** Runs the operation at once, and holds its answer back. */
  readonly answerDelayMs?: number;
  /** Runs the operation, but its answer gets lost. */
  readonly drop?: boolean;
  /** The request itself gets lost: the operation doesn't run. */
  readonly lose?: boolean;
  /** Refuses with this code; the operation doesn't run. */
  readonly fail?: number;
  /** How many requests it meets; all when not given. */
  readonly times?: number;
}

/** Of requests that are over. A server that runs for days mustn't fill the memory with them. */
const maxKept = { count: 50_000, size: 64 * 1024 * 1024 };

export class Switchboard {
  readonly requests: ReceivedRequest[] = [];
  private keptSize = 0;
  private isSilent = false;
  private unsaid: (() => void)[] = [];
  private readonly interferences = new Map<string, { left: number; what: Interference }>();

  constructor(
    private readonly world: World,
    private readonly log: (line: string) => void,
  ) {}

  setSilent(silent: boolean): void {
    this.isSilent = silent;
    if (!silent) for (const say of this.unsaid.splice(0)) say();
  }

  /** Whatever goes out waits here while the server is silent. */
  whenSpeaking(say: () => void): void {
    if (this.isSilent) this.unsaid.push(say);
    else say();
  }

  /** Takes the place of what was said about the same method before. */
  interfere(method: OperationName | PushName, what: Interference): void {
    this.interferences.set(method, { left: what.times ?? Infinity, what });
  }

  interferenceWith(method: OperationName | PushName): Interference {
    const entry = this.interferences.get(method);
    if (!entry || entry.left <= 0) return {};
    entry.left--;
    return entry.what;
  }

  /** Answers a request from the wire; with nothing when a test wants the answer lost. */
  async answer(
    { request, size }: OpenedRequest,
    over: ReceivedRequest["over"],
    socket?: Pick<Guest, "login" | "roomMember">,
  ): Promise<dto.Response | undefined> {
    const { contentType, deviceInfo, clientInfo } = request;
    const { operation } = request.content;
    if (!operation.case) {
      this.log(`a request without a known operation came in, of content type ${contentType}`);
      return refused(contentType, new Refusal("不支持的操作"));
    }
    const method = operation.case.replace(/Req$/, "") as OperationName;
    const content = operation.value as Requests[typeof method];
    this.keep({ method, content, request, size, over });

    const { delayMs, answerDelayMs, drop, lose, fail } = this.interferenceWith(method);
    if (lose) return undefined;
    if (delayMs) await delay(delayMs);
    let response: dto.Response;
    try {
      if (fail !== undefined) throw new Refusal("操作失败", fail);
      const asker = socket ?? { login: loginWithToken(this.world, request.userAuthToken) };
      const { world } = this;
      response = await this.run(method, content, { world, deviceInfo, clientInfo, ...asker });
    } catch (error) {
      if (!(error instanceof Refusal)) this.log(`${method} failed: ${(error as Error).stack}`);
      response = refused(contentType, error instanceof Refusal ? error : new Refusal("服务器错误"));
    }
    if (answerDelayMs) await delay(answerDelayMs);
    if (this.isSilent) await new Promise<void>((resolve) => this.whenSpeaking(resolve));
    return drop ? undefined : response;
  }

  private keep(received: ReceivedRequest): void {
    this.requests.push(received);
    this.keptSize += received.size;
    if (this.requests.length <= maxKept.count && this.keptSize <= maxKept.size) return;
    const oldest = this.requests.splice(0, Math.ceil(this.requests.length / 2));
    for (const { size } of oldest) this.keptSize -= size;
  }

  /** Runs an operation for a member without the wire, unseen by `requests` and interferences. */
  async perform<N extends OperationName>(method: N, request: Requests[N], login: Login) {
    const { deviceInfo, clientInfo } = login.device.info;
    const caller = { world: this.world, deviceInfo, clientInfo, login };
    const response = await this.run(method, request, caller);
    return response.content.operation.value as Responses[N];
  }

  private async run<N extends OperationName>(
    method: N,
    request: Requests[N],
    caller: Guest,
  ): Promise<dto.Response> {
    const forGuests = guestOperations[method];
    const forMembers = operations[method];
    let value: object;
    if (forGuests) {
      value = await forGuests(caller, request);
    } else if (forMembers) {
      const login = signedIn(caller.login);
      value = await forMembers({ ...caller, login, me: login.member }, request);
    } else {
      this.log(`unknown operation: ${method}`);
      throw new Refusal(`服务器不支持此操作：${method}`);
    }
    const operation = { case: `${method}Resp`, value } as dto.ResponseContent["operation"];
    const contentType = contentTypeOf(method);
    return dto.make(dto.ResponseSchema, { contentType, content: { operation }, bizCode: 0 });
  }
}

function refused(contentType: dto.ContentType, { code, message }: Refusal): dto.Response {
  return dto.make(dto.ResponseSchema, { contentType, bizCode: code, bizMsg: message });
}
