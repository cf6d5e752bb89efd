/*
 * Shows the picture with the frame over it and turns pointer and wheel events into changes of the
 * crop, which the parent holds. `placeOf` derives scale and position from the crop and the
 * measured stage, so that the frame sits in the middle; the handlers use the same scale to turn
 * page distances back into picture pixels. A pull on a grip freezes that place until its finger
 * lifts. Nothing but the bare stage is rendered until its size is known.
 */
import { type PointerEvent, useCallback, useRef, useState } from "react";
import { listenToSize } from "~/common/element_sizes";
import { Fingers } from "~/common/fingers";
import { useTranslation } from "~/common/useTranslation";
import { BitmapView } from "./BitmapView";
import type { Crop, CropGrip } from "./Crop";
import styles from "./CropStage.module.css";

interface CropStageProps {
  readonly bitmap: ImageBitmap;
  readonly crop: Crop;
  readonly onChange: (change: (crop: Crop) => Crop) => void;
}

interface Point {
  readonly x: number;
  readonly y: number;
}

/** Where the picture lies on the stage. */
interface Place extends Point {
  /** Pixels of the page for each of the picture. */
  readonly scale: number;
}

/** A finger on an edge or corner of the frame. Meanwhile the picture stands still. */
interface Pull {
  readonly grip: CropGrip;
  readonly pointerId: number;
  readonly from: Point;
  readonly crop: Crop;
  readonly place: Place;
}

/** Fingers reach the edges of the frame from outside too. */
const MARGIN = 16;

const corners: readonly CropGrip[] = [
  { x: -1, y: -1 },
  { x: 1, y: -1 },
  { x: -1, y: 1 },
  { x: 1, y: 1 },
];
const edges: readonly CropGrip[] = [
  { x: 0, y: -1 },
  { x: 0, y: 1 },
  { x: -1, y: 0 },
  { x: 1, y: 0 },
];

/** The frame is as large as fits. One finger moves the picture below it, two zoom. */
export function CropStage({ bitmap, crop, onChange }: CropStageProps) {
  const { t } = useTranslation("widgets.image_crop");
  const [stage, setStage] = useState<DOMRect>();
  const [pull, setPull] = useState<Pull>();
  const [isTouched, setTouched] = useState(false);
  const fingers = useRef(new Fingers());
  // The empty dependency list keeps this the same function, as React would detach and attach a ref
  // callback that is new at each render.
  const measure = useCallback((element: HTMLElement | null) => {
    if (element) return listenToSize(element, () => setStage(element.getBoundingClientRect()));
  }, []);

  const begin = (event: PointerEvent) => {
    event.currentTarget.setPointerCapture(event.pointerId);
    fingers.current.begin(event);
    setTouched(true);
  };
  // The event reaches the grip before it bubbles to the stage, so `begin` has not counted this
  // finger yet. A count above zero therefore means that another finger is already down, and no
  // pull starts.
  const beginPull = (grip: CropGrip, { pointerId, clientX: x, clientY: y }: PointerEvent) => {
    if (!stage || fingers.current.count > 0) return;
    setPull({ grip, pointerId, from: { x, y }, crop, place: placeOf(crop, stage) });
  };
  const move = (event: PointerEvent) => {
    const moved = fingers.current.move(event);
    if (!stage || !moved) return;
    if (!pull) {
      const { dx, dy, zoom } = moved;
      // A function rather than a finished crop, because several moves may arrive before the next
      // render and each has to build on the last. The signs are reversed since the frame moves
      // against the picture: at scale 0.5, a finger going 10 pixels right moves the frame 20
      // picture pixels left.
      onChange((crop) => {
        const { scale } = placeOf(crop, stage);
        return crop
          .moved(-dx / scale, -dy / scale)
          .zoomed(zoom, ...fractionsAt(moved, crop, stage));
      });
    } else if (pull.pointerId === event.pointerId) {
      const { grip, from, place } = pull;
      const dx = (event.clientX - from.x) / place.scale;
      const dy = (event.clientY - from.y) / place.scale;
      // Counts from the crop and the point at which the pull began, not from the last move. A
      // finger that went past a limit thus finds the edge under it again when it comes back. Moves
      // of other fingers are ignored meanwhile.
      onChange(() => pull.crop.pulled(grip, dx, dy));
    }
  };
  const end = (event: PointerEvent) => {
    fingers.current.end(event);
    if (pull?.pointerId === event.pointerId) setPull(undefined);
    setTouched(fingers.current.count > 0);
  };

  // Without the frozen place, the frame would be fitted to the stage anew at each step of a pull,
  // and the edge would slide away from the finger.
  const place = stage && (pull?.place ?? placeOf(crop, stage));
  const grips = crop.isSquare ? corners : [...edges, ...corners];
  return (
    <div
      ref={measure}
      className={styles.stage}
      data-touched={isTouched || undefined}
      onPointerDown={begin}
      onPointerMove={move}
      onPointerUp={end}
      onPointerCancel={end}
      onWheel={({ deltaY }) => onChange((crop) => crop.zoomed(2 ** (-deltaY / 500)))}
    >
      {place && (
        <>
          <div className={styles.picture} style={{ transform: transformOf(crop, place, bitmap) }}>
            <BitmapView bitmap={bitmap} />
          </div>
          <section
            aria-label={t("frame", "裁剪范围")}
            className={styles.frame}
            style={{
              left: place.x + crop.x * place.scale,
              top: place.y + crop.y * place.scale,
              width: crop.width * place.scale,
              height: crop.height * place.scale,
            }}
          >
            {grips.map((grip) => (
              <span
                key={`${grip.x},${grip.y}`}
                className={styles.grip}
                data-x={grip.x}
                data-y={grip.y}
                onPointerDown={(event) => beginPull(grip, event)}
              />
            ))}
          </section>
        </>
      )}
    </div>
  );
}

/**
 * On a stage of 432 × 632, a frame of 800 × 600 at x 100 gets the scale min(400 / 800, 600 / 600)
 * = 0.5. The picture's x is then 216 - 500 * 0.5 = -34, which puts the frame's left edge at -34 +
 * 50 = 16, the margin.
 */
function placeOf({ x, y, width, height }: Crop, stage: DOMRect): Place {
  const scale = Math.min(
    Math.max(1, stage.width - 2 * MARGIN) / width,
    Math.max(1, stage.height - 2 * MARGIN) / height,
  );
  return {
    scale,
    x: stage.width / 2 - (x + width / 2) * scale,
    y: stage.height / 2 - (y + height / 2) * scale,
  };
}

/** Each of its steps moves by itself, so that the picture turns when it is turned. */
function transformOf(crop: Crop, { x, y, scale }: Place, bitmap: ImageBitmap): string {
  // The crop counts in pixels of the full picture, while the bitmap may have fewer. At scale 0.1,
  // a picture 4000 wide takes 400 pixels of the page, so a bitmap 2048 wide is scaled by about
  // 0.195.
  const { size, turns, isMirrored, fullWidth } = crop;
  const zoom = (scale * fullWidth) / bitmap.width;
  // CSS applies these from the last to the first. Mirroring comes after the rotation, so it swaps
  // left and right as seen on the screen, whichever way the picture is turned.
  return [
    `translate(${x + (size.width * scale) / 2}px, ${y + (size.height * scale) / 2}px)`,
    `scale(${isMirrored ? -zoom : zoom}, ${zoom})`,
    `rotate(${turns * 90}deg)`,
    "translate(-50%, -50%)",
  ].join(" ");
}

/** Where a point of the page lies within the frame. */
function fractionsAt({ x, y }: Point, crop: Crop, stage: DOMRect): [number, number] {
  // The frame's centre is the stage's centre, hence 0.5. With a frame 400 page pixels wide, a
  // point 100 to the right of the centre gives 0.75.
  const { scale } = placeOf(crop, stage);
  return [
    0.5 + (x - stage.left - stage.width / 2) / (crop.width * scale),
    0.5 + (y - stage.top - stage.height / 2) / (crop.height * scale),
  ];
}
