import type { ReactNode } from "react";
import { BoundedPicture } from "~/common/BoundedPicture";
import * as dto from "~/dto";
import { localFileUrl } from "~/transfer";
import type { PreparedImage } from "~/transfer/prepared";

interface MediaPictureProps {
  readonly image: dto.FileImage;
  /** What was sent from this device, which shows at once. */
  readonly prepared?: PreparedImage;
  readonly longest: number;
  readonly name: string;
  readonly onTap?: () => void;
  readonly children?: ReactNode;
}

/** A picture that is a message by itself, or the first frame of a video. */
export function MediaPicture({ image, prepared, ...others }: MediaPictureProps) {
  return (
    <BoundedPicture
      {...(prepared ? preparedPicture(prepared) : { image })}
      shortest={40}
      radius={4}
      fit="cover"
      {...others}
    />
  );
}

function preparedPicture({ large: { file, width, height } }: PreparedImage) {
  const size = { imageWidth: BigInt(width), imageHeight: BigInt(height) };
  return { image: dto.make(dto.FileImageSchema, size), src: localFileUrl(file) };
}
