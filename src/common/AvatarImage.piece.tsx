import { row } from "~/gallery/arrange";
import { avatar } from "~/gallery/people";
import { AvatarImage } from "./AvatarImage";

export const piece = row(
  <AvatarImage image={avatar} size={54} radius={4} />,
  <AvatarImage size={54} radius={4} />,
  <AvatarImage src="data:image/png;base64,AAAA" size={54} radius={27} />,
);
