import { whenFingerLeaves } from "~/common/finger_leaves";
import { whenPainted } from "~/common/when_idle";

/** From one movement of a thrown list to the next it takes less, even on a slow phone. */
const REST_MS = 150;

/** Whether a member is moving a list: with a finger on it, or having thrown it. */
export class ListMotion {
  isMoving = false;
  /** It still flies on, though it has been sent elsewhere. */
  isStopping = false;
  private isTouched = false;
  private list: HTMLElement | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly onRest: () => void) {}

  watch(list: HTMLElement): () => void {
    this.list = list;
    const touched = ({ touches }: TouchEvent) => {
      this.isTouched = touches.length > 0;
      if (this.isMoving) this.moved();
    };
    const touchStarted = (event: TouchEvent) => {
      touched(event);
      whenFingerLeaves(event, touched);
    };
    list.addEventListener("touchstart", touchStarted, { passive: true });
    return () => {
      clearTimeout(this.timer);
      list.removeEventListener("touchstart", touchStarted);
    };
  }

  moved(): void {
    this.isMoving = true;
    clearTimeout(this.timer);
    if (!this.isTouched) this.timer = setTimeout(() => this.rest(), REST_MS);
  }

  stop(): void {
    if (this.isMoving && this.list) void this.halt(this.list);
    this.rest();
  }

  /** Browsers throw a list on from wherever it is sent, unless it can't be scrolled for a moment. */
  private async halt(list: HTMLElement): Promise<void> {
    this.isStopping = true;
    list.style.overflowY = "hidden";
    await whenPainted();
    await whenPainted(); // only now the browser tells how far it has flown until then
    list.style.overflowY = "";
    this.isStopping = false;
  }

  private rest(): void {
    clearTimeout(this.timer);
    this.isMoving = false;
    this.onRest();
  }
}
