/*
 * Puts long texts into each part of a row, to show what is cut, what wraps and what makes room.
 * The row to copy from has no tap, so its text itself is selectable and no arrow is drawn.
 */
import { iconEdit } from "~/common/icons";
import { TextLines } from "~/common/TextLines";
import { longName } from "~/gallery/people";
import { CellGroup } from "./CellGroup";
import { ListCell } from "./ListCell";

const nothing = () => {};

export const piece = (
  <CellGroup title="一组设置">
    <ListCell title="字体大小" value="标准" icon={iconEdit} onTap={nothing} />
    <ListCell title="查看图片时自动加载原图" value="仅 WiFi 网络下" valueWhole onTap={nothing} />
    <ListCell title="名称" subtitle={longName} value={longName} onTap={nothing} />
    <ListCell
      title="最新公告"
      value={<TextLines maxLines={1}>{`${longName} ${longName}`}</TextLines>}
      onTap={nothing}
    />
    <ListCell title="长按复制" value={longName} valueSelectable valueMaxLines={2} />
    <ListCell title={`${longName} ${longName}`} onTap={nothing} />
  </CellGroup>
);
