import {
  type PointerEvent,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
  type WheelEvent,
} from "react";
import { Fingers, type FingersMove } from "~/common/fingers";
import { BitmapView } from "~/widgets/image_crop/BitmapView";
import styles from "./BrushBoard.module.css";
import { type Board, DENSITY, strokesDraw } from "./board";
import type { Drawing, Point, Stroke } from "./Drawing";
import { strokeDraw, strokeEndDraw } from "./stroke_draw";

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
const LEAST_SCALE = 0.5;
const MOST_COVERING = 8.1;

/** One finger draws, two move and zoom. */
export function BrushBoard({ board, drawing }: BrushBoardProps) {
  const { strokes } = useSyncExternalStore(drawing.listen, () => drawing.state);
  const canvas = useRef<HTMLCanvasElement>(null);
  const drawn = useRef<readonly Stroke[]>(undefined);
  const begun = useRef<Begun>(undefined);
  const fingers = useRef(new Fingers());
  const [view, setView] = useState({ x: 0, y: 0, scale: 1 });
  const contextOf = () => canvas.current?.getContext("2d");

  useLayoutEffect(() => {
    const context = canvas.current?.getContext("2d");
    if (context && drawn.current !== strokes) strokesDraw(context, board, strokes);
    drawn.current = strokes;
  }, [board, strokes]);

  const begin = (event: PointerEvent) => {
    if (begun.current && lengthOf(begun.current.stroke) > SHORT_STROKE) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    fingers.current.begin(event);
    const context = contextOf();
    if (!context) return;
    if (fingers.current.count === 1) {
      const { left, top, width } = context.canvas.getBoundingClientRect();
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
      begun.current = undefined;
      strokesDraw(context, board, strokes);
    }
  };
  const move = (event: PointerEvent) => {
    const moved = fingers.current.move(event);
    const context = contextOf();
    if (!moved || !context) return;
    if (!begun.current) return zoom(event, moved);
    const { stroke, pointOf } = begun.current;
    const first = stroke.points.length;
    const { nativeEvent } = event;
    // Several places in each frame, where the screen tells them.
    const places = nativeEvent.getCoalescedEvents?.() ?? [];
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
    drawn.current = drawing.state.strokes;
  };
  const zoom = ({ currentTarget }: { currentTarget: Element }, moved: FingersMove) => {
    const stage = currentTarget.getBoundingClientRect();
    const most = MOST_COVERING * Math.max(stage.width / board.width, stage.height / board.height);
    const atX = moved.x - stage.left - stage.width / 2;
    const atY = moved.y - stage.top - stage.height / 2;
    setView(({ x, y, scale }) => {
      const next = within(scale * moved.zoom, LEAST_SCALE, most);
      const factor = next / scale;
      // The picture can't get lost beside the screen.
      const mostX = (board.width * next) / 2;
      const mostY = (board.height * next) / 2;
      return {
        scale: next,
        x: within(atX - (atX - moved.dx - x) * factor, -mostX, mostX),
        y: within(atY - (atY - moved.dy - y) * factor, -mostY, mostY),
      };
    });
  };
  const wheel = (event: WheelEvent) => {
    const { clientX: x, clientY: y, deltaY } = event;
    zoom(event, { x, y, dx: 0, dy: 0, zoom: 2 ** (-deltaY / 500) });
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
      <div
        className={styles.board}
        style={{
          width,
          height,
          transform: `translate(${view.x}px, ${view.y}px) scale(${view.scale})`,
        }}
      >
        <BitmapView bitmap={board.ground} />
        <canvas ref={canvas} width={width * DENSITY} height={height * DENSITY} />
      </div>
    </div>
  );
}

function lengthOf({ points }: Stroke): number {
  const [first, last] = [points[0], points.at(-1)];
  return first && last ? Math.hypot(last.x - first.x, last.y - first.y) : 0;
}

function within(value: number, least: number, most: number): number {
  return Math.max(least, Math.min(value, most));
}
