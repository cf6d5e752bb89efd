/** Links that the app asks the server about, such as those in QR codes. */
import type { ServerResponse } from "node:http";
import type { World } from "../world/world";

/** False for other paths. */
export function answerAppLink(path: string, response: ServerResponse, world: World): boolean {
  const [, session = ""] = /^\/app\/share\/([^/]+)$/.exec(path) ?? [];
  const share = world.shares.get(session);
  if (!path.startsWith("/app/")) return false;
  const contentType = share && ("msgs" in share.what ? "GROUP_SHARE_URL" : "USER_SHARE_URL");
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
