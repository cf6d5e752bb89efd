import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { buffer } from "node:stream/consumers";
import type { RemoteProcedure } from "~/api";
import * as dto from "~/dto";
import { openRequest, sealResponse, transport } from "../server/wire/envelope";

/** The answer to each call, or the code to refuse it with. What isn't listed is refused. */
export type Script = { readonly [P in RemoteProcedure]?: Answer | (() => Answer) };
type Answer = object | number;

type Operation = dto.ResponseContent["operation"];

export interface ScriptedServer {
  readonly url: string;
  /** What has been asked for so far. */
  readonly calls: readonly string[];
  /** The tokens that came with it. */
  readonly tokens: ReadonlySet<string>;
  stop(): void;
}

/** A server that says what the local server never would. */
export async function startScriptedServer(script: Script): Promise<ScriptedServer> {
  const answers: Script = { transportInit: transport, clientInit: {}, ...script };
  const calls: string[] = [];
  const tokens = new Set<string>();
  const http = createServer(async (request, response) => {
    const { request: opened, sessionKey } = openRequest(await buffer(request));
    const method = opened.content.operation.case?.replace(/Req$/, "") as RemoteProcedure;
    calls.push(method);
    if (opened.userAuthToken) tokens.add(opened.userAuthToken);
    const listed = answers[method] ?? 1;
    const value = typeof listed === "function" ? listed() : listed;
    const answer = dto.make(
      dto.ResponseSchema,
      typeof value === "number"
        ? { bizCode: value, bizMsg: `refused with ${value}` }
        : { content: { operation: { case: `${method}Resp`, value } as Operation } },
    );
    response.setHeader("Access-Control-Allow-Origin", "*");
    response.end(sealResponse(answer, sessionKey));
  });
  http.on("upgrade", (request, stream) => {
    calls.push(`socket ${request.url}`);
    stream.destroy();
  });
  await new Promise<void>((resolve) => http.listen(0, "127.0.0.1", resolve));
  const { port } = http.address() as AddressInfo;
  return { url: `http://127.0.0.1:${port}`, calls, tokens, stop: () => http.close() };
}
