/*
 * Shows the tile twice: one where a tap switches between the picture and the placeholder icon, one
 * that can't be tapped.
 */
import { row } from "~/gallery/arrange";
import { Kept } from "~/gallery/Kept";
import { PictureTile } from "./PictureTile";

const picture = <span style={{ fontSize: 70 }}>☀</span>;

export const piece = row(
  <Kept initial={false}>
    {(isChosen, choose) => (
      <PictureTile label="选择图片" picture={isChosen && picture} onTap={() => choose(!isChosen)} />
    )}
  </Kept>,
  <PictureTile label="" picture={picture} />,
);
