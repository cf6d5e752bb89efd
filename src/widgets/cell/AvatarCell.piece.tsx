import { avatar } from "~/gallery/people";
import { AvatarCell } from "./AvatarCell";
import { CellGroup } from "./CellGroup";

export const piece = (
  <CellGroup>
    <AvatarCell title="头像" avatar={avatar} onTap={() => {}} />
    <AvatarCell title="没有头像" />
  </CellGroup>
);
