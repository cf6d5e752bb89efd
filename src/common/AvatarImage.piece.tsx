/*
 * Lines up avatars for the gallery: with a picture, without one, with each sign, and with one side
 * left to follow from the picture.
 */
import * as dto from "~/dto";
import { row } from "~/gallery/arrange";
import { avatar } from "~/gallery/people";
import { AvatarImage } from "./AvatarImage";

/** Wide, and known to be so before it is here. */
const wide =
  "data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' width='300' height='100'><path d='M0 0h300v100z' fill='%235694cb'/></svg>";
/**
 * The sizes give a ratio of 3 before any picture loads: 54 high makes 162 wide, and 120 wide makes
 * 40 high.
 */
const wideImage = dto.make(dto.FileImageSchema, { imageWidth: 300n, imageHeight: 100n });

export const piece = row(
  <AvatarImage image={avatar} size={54} radius={4} />,
  <AvatarImage size={54} radius={4} />,
  <AvatarImage whose="user" size={54} radius={4} />,
  <AvatarImage whose="group" size={54} radius={4} />,
  <AvatarImage src="data:image/png;base64,AAAA" size={54} radius={27} />,
  <AvatarImage src={wide} size="auto" height={54} radius={4} />,
  <AvatarImage src={wide} size={120} height="auto" radius={4} />,
  <AvatarImage image={wideImage} size="auto" height={54} />,
  <AvatarImage image={wideImage} size={120} height="auto" />,
  <AvatarImage size="auto" height={54} />,
  <AvatarImage size={54} height="auto" />,
);
