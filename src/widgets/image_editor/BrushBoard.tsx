/*
 * Draws strokes on a canvas above the board's ground, straight from pointer events and without a
 * render for each point. The first finger begins a stroke in a ref, its moves extend it, and
 * lifting the finger adds it to `drawing`. Changes from elsewhere, such as an undo, arrive through
 * the layout effect, which draws all strokes anew. A second finger that comes early enough drops
 * the stroke, and the gesture moves and zooms instead.
 */
import {
  type PointerEvent,
  useLayoutEffect,
  useRef,
  useSyncExternalStore,
  type WheelEvent,
} from "react";
import { Fingers } from "~/common/fingers";
import { BitmapView } from "~/widgets/image_crop/BitmapView";
import styles from "./BrushBoard.module.css";
import { type Board, DENSITY, strokesDraw } from "./board";
import type { Drawing, Point, Stroke } from "./Drawing";
import { strokeDraw, strokeEndDraw } from "./stroke_draw";
import { useBoardZoom } from "./useBoardZoom";

interface BrushBoardProps {
  readonly board: Board;
  readonly drawing: Drawing;
}

/** The stroke that a finger is drawing. */
interface Begun {
  readonly pointerId: number;
  readonly stroke: Stroke & { readonly points: Point[] };
  readonly pointOf: (event: { clientX: number; clientY: number }) => Point;
}

/** Until then a second finger may come to zoom. */
const SHORT_STROKE = 12;

/** One finger draws, two move and zoom. */
export function BrushBoard({ board, drawing }: BrushBoardProps) {
  const { strokes } = useSyncExternalStore(drawing.listen, () => drawing.state);
  const canvas = useRef<HTMLCanvasElement>(null);
  // The list that the canvas already shows. Lists are replaced and not altered, so comparing
  // identity is enough to know whether to draw again.
  const drawn = useRef<readonly Stroke[]>(undefined);
  const begun = useRef<Begun>(undefined);
  const fingers = useRef(new Fingers());
  const { transform, zoom } = useBoardZoom(board);
  const contextOf = () => canvas.current?.getContext("2d");

  useLayoutEffect(() => {
    const context = canvas.current?.getContext("2d");
    if (context && drawn.current !== strokes) strokesDraw(context, board, strokes);
    drawn.current = strokes;
  }, [board, strokes]);

  const begin = (event: PointerEvent) => {
    // Once its ends lie more than 12 board pixels apart, the stroke is kept, and a further finger
    // isn't even counted.
    if (begun.current && lengthOf(begun.current.stroke) > SHORT_STROKE) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    fingers.current.begin(event);
    const context = contextOf();
    if (!context) return;
    if (fingers.current.count === 1) {
      const { left, top, width } = context.canvas.getBoundingClientRect();
      // The rectangle includes the zoom. A board 400 wide that shows 800 wide gives 0.5, so a
      // finger 100 pixels from its left edge draws at x 50.
      const scale = board.width / width;
      const pointOf: Begun["pointOf"] = ({ clientX, clientY }) => ({
        x: (clientX - left) * scale,
        y: (clientY - top) * scale,
      });
      const { color } = drawing.state;
      const stroke = { color, width: drawing.width, points: [pointOf(event)] };
      begun.current = { pointerId: event.pointerId, stroke, pointOf };
      strokeDraw(context, stroke);
    } else if (begun.current) {
      // The dropped stroke was never added to `drawing`, so drawing `strokes` anew leaves it out.
      begun.current = undefined;
      strokesDraw(context, board, strokes);
    }
  };
  const move = (event: PointerEvent) => {
    const moved = fingers.current.move(event);
    const context = contextOf();
    if (!moved || !context) return;
    // After a dropped stroke, the finger that stays down goes on moving the board; drawing needs a
    // fresh first touch.
    if (!begun.current) return zoom(event.currentTarget, moved);
    const { stroke, pointOf } = begun.current;
    const first = stroke.points.length;
    const { nativeEvent } = event;
    // Several places in each frame, where the screen tells them.
    const places = nativeEvent.getCoalescedEvents?.() ?? [];
    // An empty list, or a browser without the method, leaves the event itself as the one place.
    stroke.points.push(...(places.length > 0 ? places : [nativeEvent]).map(pointOf));
    strokeDraw(context, stroke, first);
  };
  const end = (event: PointerEvent) => {
    fingers.current.end(event);
    const context = contextOf();
    if (begun.current?.pointerId !== event.pointerId || !context) return;
    const { stroke } = begun.current;
    begun.current = undefined;
    strokeEndDraw(context, stroke);
    drawing.add(stroke);
    // The stroke is on the canvas already. Noting the new list here, before React renders it,
    // spares the effect from drawing everything again.
    drawn.current = drawing.state.strokes;
  };
  const wheel = (event: WheelEvent) => {
    const { clientX: x, clientY: y, deltaY } = event;
    // A `deltaY` of 500 halves the size, and -500 doubles it, around the pointer.
    zoom(event.currentTarget, { x, y, dx: 0, dy: 0, zoom: 2 ** (-deltaY / 500) });
  };

  const { width, height } = board;
  return (
    <div
      className={styles.stage}
      onPointerDown={begin}
      onPointerMove={move}
      onPointerUp={end}
      onPointerCancel={end}
      onWheel={wheel}
    >
      <div className={styles.board} style={{ width, height, transform }}>
        <BitmapView bitmap={board.ground} />
        <canvas ref={canvas} width={width * DENSITY} height={height * DENSITY} />
      </div>
    </div>
  );
}

/**
 * The straight distance between the ends, not the way travelled: a scribble that returns to its
 * start counts as short.
 */
function lengthOf({ points }: Stroke): number {
  const [first, last] = [points[0], points.at(-1)];
  return first && last ? Math.hypot(last.x - first.x, last.y - first.y) : 0;
}
