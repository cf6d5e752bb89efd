/*
 * Lays out sample progress records side by side, each drawn by `FileProgress` as a ring and as a
 * line, with the words of `progressSizes` between them.
 */
import { row } from "~/gallery/arrange";
import { ProgressData, progressSizes } from "~/transfer/progress";
import { FileProgress } from "./FileProgress";

const total = 2 * 1024 ** 3;
/**
 * Each key is also the caption. `FileProgress` marks just failed and paused; waiting, working and
 * done differ in it by their percentage alone.
 */
const states = {
  waiting: new ProgressData(),
  working: new ProgressData({ loaded: total / 3, total, isWorking: true }),
  paused: new ProgressData({ loaded: total / 2, total, isPause: true }),
  failed: new ProgressData({ loaded: total * 0.9, total, isFailed: true, isCancel: true }),
  done: new ProgressData({ loaded: total, total, isSuccessful: true }),
};

export const piece = row(
  ...Object.entries(states).map(([name, progress]) => (
    <div key={name} style={{ width: 150 }}>
      {name}
      <div style={{ width: 48 }}>
        <FileProgress progress={progress} shape="ring" />
      </div>
      {progressSizes(progress)}
      <FileProgress progress={progress} shape="line" />
    </div>
  )),
);
