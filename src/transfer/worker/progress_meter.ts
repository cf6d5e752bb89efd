/** Counts what has moved and tells how fast. */
export class ProgressMeter {
  /** May go back, when something has to be sent again. What is told never does. */
  loaded = 0;
  private highest = 0;
  private lastLoaded = 0;
  private speeds: number[] = [];

  constructor(private lastMs: number) {}

  /** The speed is the mean over the last four calls. */
  measure(nowMs: number): { loaded: number; bytesPerSec: number } {
    const elapsedMs = Math.max(1, nowMs - this.lastMs);
    const moved = Math.max(0, this.loaded - this.lastLoaded);
    this.speeds = [...this.speeds.slice(-3), (moved * 1000) / elapsedMs];
    this.lastLoaded = this.loaded;
    this.lastMs = nowMs;
    this.highest = Math.max(this.highest, this.loaded);
    const sum = this.speeds.reduce((total, speed) => total + speed, 0);
    return { loaded: this.highest, bytesPerSec: sum / this.speeds.length };
  }

  forgetSpeed(): void {
    this.speeds = [];
  }
}
