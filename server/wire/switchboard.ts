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
  /** Holds the operation back until this is over. */
  readonly until?: Promise<void>;
  /** Runs the operation at once, and holds its answer back. */
  readonly answerDelayMs?: number;
  /** The same until this is over. */
  readonly answerUntil?: Promise<void>;
  /** Runs the operation, but its answer gets lost. */
  readonly drop?: boolean;
  /** Runs the operation once more, as for a client that had no answer, and gives the answer to that. */
  readonly again?: boolean;
  /** The request itself gets lost: the operation doesn't run. */
  readonly lose?: boolean;
  /** Refuses with this code; the operation doesn't run. */
  readonly fail?: number;
  /** How many requests it meets; all when not given. */
  readonly times?: number;
}

/** Of requests that are over. A server that runs for days mustn't fill the memory with them. */
const maxKept = { count: 50_000, size: 64 * 1024 * 1024 };

/** Whoever repeats a request does so at once. */
const maxAnswers = 500;

export class Switchboard {
  readonly requests: ReceivedRequest[] = [];
  private keptSize = 0;
  private isSilent = false;
  private unsaid: (() => void)[] = [];
  /** The latest, by who asked and the nonce of the request. */
  private readonly answers = new Map<string, Promise<dto.Response>>();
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
    const { contentType } = request;
    const { operation } = request.content;
    if (!operation.case) {
      this.log(`a request without a known operation came in, of content type ${contentType}`);
      return refused(contentType, new Refusal("不支持的操作"));
    }
    const method = operation.case.replace(/Req$/, "") as OperationName;
    this.keep({ method, content: operation.value, request, size, over });

    const { delayMs, until, answerDelayMs, answerUntil, drop, again, lose, fail } =
      this.interferenceWith(method);
    if (lose) return undefined;
    if (delayMs) await delay(delayMs);
    await until;
    if (again) await this.result(method, request, socket);
    const response =
      fail === undefined
        ? await this.once(request, () => this.result(method, request, socket))
        : refused(contentType, new Refusal("操作失败", fail));
    if (answerDelayMs) await delay(answerDelayMs);
    await answerUntil;
    if (this.isSilent) await new Promise<void>((resolve) => this.whenSpeaking(resolve));
    return drop ? undefined : response;
  }

  private async result(
    method: OperationName,
    { contentType, content, userAuthToken, deviceInfo, clientInfo }: dto.Request,
    socket?: Pick<Guest, "login" | "roomMember">,
  ): Promise<dto.Response> {
    const { world } = this;
    try {
      const asker = socket ?? { login: loginWithToken(world, userAuthToken) };
      const request = content.operation.value as Requests[typeof method];
      return await this.run(method, request, { world, deviceInfo, clientInfo, ...asker });
    } catch (error) {
      if (error instanceof Refusal) return refused(contentType, error);
      this.log(`${method} failed: ${(error as Error).stack}`);
      return refused(contentType, new Refusal("服务器错误"));
    }
  }

  /** A browser whose connection broke sends the same request again. It gets the answer of the first one. */
  private once(
    { userAuthToken, nonce }: dto.Request,
    run: () => Promise<dto.Response>,
  ): Promise<dto.Response> {
    const key = `${userAuthToken} ${nonce}`;
    const answer = (nonce && this.answers.get(key)) || run();
    this.answers.set(key, answer);
    const [oldest = ""] = this.answers.keys();
    if (this.answers.size > maxAnswers) this.answers.delete(oldest);
    return answer;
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
