/** From one movement of a thrown list to the next it takes less, even on a slow phone. */
const REST_MS = 150;

/** Whether a member is moving a list: with a finger on it, or having thrown it. */
export class ListMotion {
  isMoving = false;
  private isTouched = false;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly onRest: () => void) {}

  watch(list: HTMLElement): () => void {
    const leave = new AbortController();
    const options = { passive: true, signal: leave.signal };
    const touched = ({ touches }: TouchEvent) => {
      this.isTouched = touches.length > 0;
      if (this.isMoving) this.moved();
    };
    for (const type of ["touchstart", "touchend", "touchcancel"] as const) {
      list.addEventListener(type, touched, options);
    }
    return () => {
      clearTimeout(this.timer);
      leave.abort();
    };
  }

  moved(): void {
    this.isMoving = true;
    clearTimeout(this.timer);
    if (!this.isTouched) this.timer = setTimeout(() => this.rest(), REST_MS);
  }

  rest(): void {
    clearTimeout(this.timer);
    this.isMoving = false;
    this.onRest();
  }
}
