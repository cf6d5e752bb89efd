/*
 * Copies a bitmap onto a canvas of the same pixel size, in a layout effect, so that the pixels are
 * there before the browser paints.
 */
import { useLayoutEffect, useRef } from "react";

interface BitmapViewProps {
  readonly bitmap: ImageBitmap | OffscreenCanvas;
  readonly className?: string;
}

/** A picture that lies in memory. */
export function BitmapView({ bitmap, className }: BitmapViewProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useLayoutEffect(() => {
    canvas.current?.getContext("2d")?.drawImage(bitmap, 0, 0);
  }, [bitmap]);
  return <canvas ref={canvas} width={bitmap.width} height={bitmap.height} className={className} />;
}
