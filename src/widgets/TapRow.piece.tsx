/*
 * Shows three rows: a tappable one with a button of its own, one without `onTap` that only
 * informs, and a checked one of the setting kind.
 */
import { showInfoToast } from "~/base/toast";
import { AvatarImage } from "~/common/AvatarImage";
import { button } from "~/gallery/arrange";
import { avatar, longName } from "~/gallery/people";
import { TapRow } from "./TapRow";

export const piece = (
  <>
    <TapRow
      onTap={() => showInfoToast("这一行")}
      buttons={button("里面", () => showInfoToast("里面的按钮"))}
    >
      <AvatarImage image={avatar} size={48} radius={4} />
      {longName}
    </TapRow>
    <TapRow>只是告诉你</TapRow>
    <TapRow kind="setting" checked onTap={() => {}}>
      设置里的一行
    </TapRow>
  </>
);
