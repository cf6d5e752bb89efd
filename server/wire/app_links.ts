/** Links that the app asks the server about, such as those in QR codes. */
import type { ServerResponse } from "node:http";
import type { World } from "../world/world";

/** False for other paths. */
export function answerAppLink(path: string, response: ServerResponse, world: World): boolean {
  if (!path.startsWith("/app/")) return false;
  const session = path.split("/").at(-1) ?? "";
  const contentType = contentTypeOf(world, session);
  response.setHeader("Content-Type", "application/json");
  response.end(
    JSON.stringify(
      contentType
        ? { code: 0, data: { content_type: contentType, content: { session } } }
        : { code: 1, msg: "链接已失效" },
    ),
  );
  return true;
}

/** What the link stands for, in the words of the app. */
function contentTypeOf(world: World, session: string): string | undefined {
  if (world.waitingLogins.has(session)) return "USER_LOGIN_QR_CODE_URL";
  const share = world.shares.get(session);
  return share && ("msgs" in share.what ? "GROUP_SHARE_URL" : "USER_SHARE_URL");
}
