/** A small client that speaks the real wire, for the tests of the server. */
import {
  constants,
  createCipheriv,
  createDecipheriv,
  createHash,
  createPublicKey,
  publicEncrypt,
  randomBytes,
} from "node:crypto";
import { once } from "node:events";
import { gunzipSync, gzipSync } from "node:zlib";
import { WebSocket } from "ws";
import { contentTypeOf } from "~/api/procedures";
import * as dto from "~/dto";
import { builtInTransportPrivateKey } from "../keys";
import type { OperationName, RequestOf, Responses } from "../operation";

/**
 * Carries the server's code, so that a test can match on it. Failures of the connection or of the
 * gateway are other errors.
 */
class ServerRefusal extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message);
  }
}

/**
 * Seals each request under a fresh key and opens its answer with the same one. call goes over HTTP
 * and carries the token in the request; ask goes over the socket, which got its token in the
 * address, and finds its answer by reqId. Messages that answer nothing are pushes, and they are
 * collected until push takes them out.
 */
export class TestClient {
  userAuthInfo = dto.emptyOf(dto.UserAuthInfoSchema);
  /**
   * The built-in key serves until start has asked for the server's own. A client that skips start
   * can go on with it.
   */
  private key = { algorithm: "i1", pem: createPublicKey(builtInTransportPrivateKey) };
  private socket?: WebSocket;
  private lastReqId = 0;
  /**
   * Requests on the socket that have no answer yet, by reqId, each with the key that opens its
   * answer.
   */
  private readonly waiting = new Map<string, { key: Buffer; done: (r: dto.Response) => void }>();
  readonly pushes: dto.MsgPushByUserResp[] = [];
  /** What was said to a device in a room. */
  readonly roomMsgs: dto.RtcRoomMsg[] = [];
  private onPush = () => {};

  constructor(readonly url: string) {}

  /** A client with an agreed transport, signed in and connected. */
  static async signedIn(url: string, handle: string, password = "demo1234") {
    const client = new TestClient(url);
    await client.start();
    await client.signIn(handle, password);
    await client.connect();
    return client;
  }

  async start(): Promise<void> {
    const { transportAlgorithm, transportPublicKey } = await this.call("transportInit", {});
    this.key = { algorithm: transportAlgorithm, pem: createPublicKey(transportPublicKey) };
  }

  async signIn(handle: string, password: string): Promise<void> {
    // The plain SHA-256 of the password, without a salt, so it suits a server with default
    // settings only.
    const passwordHash = createHash("sha256").update(password).digest("hex");
    const answer = await this.call("userLoginPasswordConfirm", { handle, passwordHash });
    this.userAuthInfo = answer.userAuthInfo;
  }

  /** Opens the socket. The answer is that of the first request on it. */
  async connect(token = this.userAuthInfo.userAuthToken) {
    await this.open(`/api/v1/ws?token=${token}`);
    return this.ask("clientConnectionEstablish", {});
  }

  /** Opens the socket of a room that has let the device in. */
  async connectToRoom({ rtcAuthToken }: dto.RtcAuthInfo) {
    await this.open(`/api/v1/rtc/signal?token=${rtcAuthToken}`);
    return this.ask("rtcSignalEstablish", {});
  }

  private async open(path: string): Promise<void> {
    const socket = new WebSocket(this.url.replace("http", "ws") + path);
    await once(socket, "open");
    this.socket = socket;
    // Numbers count per socket, so the first request on a new one is "1" again.
    this.lastReqId = 0;
    // Pushes have no request whose key could open them. They use the key of the first request
    // answered on this socket, and so each socket keeps its own.
    let pushKey: Buffer | undefined;
    socket.on("message", (frame: Buffer) => {
      const { reqId, encryptedResponse } = dto.decode(dto.SecureResponseSchema, frame);
      // Undefined for a push, as no request waits under its reqId.
      const asked = this.waiting.get(reqId);
      this.waiting.delete(reqId);
      const response = open(encryptedResponse, asked?.key ?? (pushKey as Buffer));
      const { operation } = response.content;
      if (asked) {
        // Set once and then kept: later answers have keys of their own, but pushes stay with the
        // first.
        pushKey ??= asked.key;
        asked.done(response);
      } else if (operation.case === "msgPushByUserResp") {
        this.pushes.push(operation.value);
        this.onPush();
      } else if (operation.case === "rtcRoomMsgPushResp") {
        this.roomMsgs.push(operation.value.rtcRoomMsg);
      }
    });
  }

  async disconnect(): Promise<void> {
    if (!this.socket) return;
    // Listens before closing, so that the event can't be missed.
    const closed = once(this.socket, "close");
    this.socket.close();
    await closed;
  }

  /** Over HTTP. With the same nonce it is the same request once more. */
  async call<N extends OperationName>(
    method: N,
    request: RequestOf<N>,
    nonce?: string,
  ): Promise<Responses[N]> {
    const { sealed, key } = this.seal(method, request, { nonce });
    const answer = await fetch(`${this.url}/api/v1/gateway`, { method: "POST", body: sealed });
    // A status other than success means that the gateway couldn't take the request at all.
    // Refusals by an operation come inside a good answer and are thrown by resultOf.
    if (!answer.ok) throw new Error(`the gateway answered ${answer.status}`);
    const body = new Uint8Array(await answer.arrayBuffer());
    const { encryptedResponse } = dto.decode(dto.SecureResponseSchema, body);
    return resultOf(method, open(encryptedResponse, key));
  }

  /** Over the socket. */
  async ask<N extends OperationName>(method: N, request: RequestOf<N>): Promise<Responses[N]> {
    const reqId = String(++this.lastReqId);
    const { sealed, key } = this.seal(method, request, { reqId });
    // The promise's function runs at once, so the request is registered before it is sent and a
    // quick answer finds it.
    const answer = new Promise<dto.Response>((done) => this.waiting.set(reqId, { key, done }));
    this.socket?.send(sealed);
    return resultOf(method, await answer);
  }

  /** The first push, old or to come, whose message has this kind of content; it is taken out. */
  async push<Kind extends dto.MsgKind>(kind: Kind) {
    // A push that wakes the loop may be of another kind, so the whole list is searched again each
    // time. Pushes of other kinds stay for later calls.
    for (;;) {
      const index = this.pushes.findIndex((push) => push.msg.msgContent.body.case === kind);
      const [push] = index < 0 ? [] : this.pushes.splice(index, 1);
      if (push) {
        const content = push.msg.msgContent.body.value as dto.MsgContents[Kind];
        return { msg: push.msg, userSeqId: push.userSeqId, content };
      }
      await new Promise<void>((done) => {
        // There is one place for a waiting call, so only one push may wait at a time.
        this.onPush = done;
      });
    }
  }

  private seal(
    method: OperationName,
    value: object,
    { reqId, nonce }: { reqId?: string; nonce?: string },
  ) {
    const operation = { case: `${method}Req`, value } as dto.RequestContent["operation"];
    // With a reqId the request is for the socket, which already knows the login, and the token is
    // left out.
    const request = dto.make(dto.RequestSchema, {
      contentType: contentTypeOf(method),
      content: { operation },
      userAuthToken: reqId ? undefined : this.userAuthInfo.userAuthToken,
      timestamp: BigInt(Date.now()),
      nonce,
    });
    // RSA can only take something short, so it seals this key of 32 bytes, and AES seals the
    // request itself.
    const key = randomBytes(32);
    const iv = randomBytes(16);
    const cipher = createCipheriv("aes-256-cbc", key, iv);
    // Packed before it is encrypted, since encrypted bytes no longer shrink.
    const packed = gzipSync(dto.encode(request));
    const envelope = dto.make(dto.SecureRequestSchema, {
      encryptionAlgorithm: this.key.algorithm,
      encryptedKey: publicEncrypt(
        { key: this.key.pem, padding: constants.RSA_PKCS1_OAEP_PADDING, oaepHash: "sha1" },
        key,
      ),
      encryptedRequest: Buffer.concat([iv, cipher.update(packed), cipher.final()]),
      reqId,
    });
    return { sealed: dto.encode(envelope), key };
  }
}

function open(sealed: Uint8Array, key: Buffer): dto.Response {
  // The other half of the layout in seal: 16 bytes of IV, then the encrypted and packed content.
  const decipher = createDecipheriv("aes-256-cbc", key, sealed.subarray(0, 16));
  const packed = Buffer.concat([decipher.update(sealed.subarray(16)), decipher.final()]);
  return dto.decode(dto.ResponseSchema, gunzipSync(packed));
}

function resultOf<N extends OperationName>(method: N, response: dto.Response): Responses[N] {
  // 0 means success; any other code is a refusal, with the text for the member.
  if (response.bizCode !== 0) throw new ServerRefusal(response.bizCode, response.bizMsg);
  const { operation } = response.content;
  // The answer to pingPong must be pingPongResp. This check is what justifies the cast below.
  if (operation.case !== `${method}Resp`)
    throw new Error(`${method} was answered without a result`);
  return operation.value as Responses[N];
}
