/*
 * Shows rows with a picture, with a fallback and with neither. The toasts name what was tapped, so
 * one can see that a tap on the picture and one on the row are told apart.
 */
import { showInfoToast } from "~/base/toast";
import { iconUserGroup } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { avatar, longName } from "~/gallery/people";
import { AvatarCell } from "./AvatarCell";
import { CellGroup } from "./CellGroup";

const tell = (what: string) => () => showInfoToast(what);

export const piece = (
  <CellGroup>
    <AvatarCell title="头像" avatar={avatar} onTap={tell("行")} onAvatarTap={tell("图片")} />
    <AvatarCell title={longName} avatar={avatar} onTap={tell("行")} showArrow={false} />
    <AvatarCell title="另一个视图" fallback={<LmIcon icon={iconUserGroup} size={54} />} />
    <AvatarCell title="没有头像" onTap={tell("行")} />
  </CellGroup>
);
