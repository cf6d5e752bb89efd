/*
 * A gallery button that asks for the microphone with an overlong message and tells the boolean
 * that comes back.
 */
import { button, row, tell } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { permissionRequestWithNotice } from "./permission_request";

export const piece = row(
  button("microphone", async () =>
    tell(
      await permissionRequestWithNotice({
        title: "麦克风权限使用说明：",
        message: longName.repeat(3),
        permissions: ["microphone"],
      }),
    ),
  ),
);
