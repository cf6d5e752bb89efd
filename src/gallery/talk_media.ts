/** Pictures, videos and files, also on their way up. */
import * as dto from "~/dto";
import { UiMsgUpload } from "~/store/records";
import { ProgressData } from "~/transfer/progress";
import { avatar, longName } from "./people";

const { SENDING, SENT_FAILED } = dto.MsgStatus;
/**
 * Serves both as the size of a file and as the full length of an upload, so the two agree wherever
 * they show together.
 */
const total = 1_834_567_890;

/**
 * Width and height must be whole numbers, since BigInt throws a RangeError on a fraction.
 */
const sized = (width: number, height: number) =>
  dto.change(avatar, { imageWidth: BigInt(width), imageHeight: BigInt(height) });
const image = (width: number, height: number) =>
  ({ case: "image", value: { image: sized(width, height) } }) as const;
const video = (videoDuration: number) => ({
  case: "video" as const,
  value: { video: { video: { uri: "clip" }, videoDuration, videoPreview: sized(1920, 1080) } },
});
const file = (filename: string) =>
  ({ case: "file", value: { file: { filename, size: BigInt(total) } } }) as const;
/**
 * A third is loaded, 611,522,630 of 1,834,567,890, unless `progress` says otherwise: it is spread
 * last and wins.
 */
const onItsWay = (progress: Partial<ProgressData>) => ({
  by: "me" as const,
  uploadList: [
    new UiMsgUpload({ progress: new ProgressData({ loaded: total / 3, total, ...progress }) }),
  ],
});
/**
 * At this speed the remaining 1,223,045,260 bytes take about 231 seconds.
 */
const working = { isWorking: true, bytesPerSec: 5_300_000 };

/**
 * The sizes go to extremes: large, very tall and tiny. So do the durations, with a fractional 75.6
 * and 3723, which is 1:02:03.
 */
export const media = [
  { body: image(4000, 3000) },
  { body: image(100, 2000) },
  {
    by: "me" as const,
    body: image(20, 20),
    msgPropReaction: {
      reactionList: [{ emojiId: "smile", userIdList: ["ann"], userTotalCount: 1n }],
    },
  },
  { body: video(75.6) },
  { ...onItsWay(working), body: video(3723), msgStatus: SENDING },
  { ...onItsWay({ isPause: true }), body: video(5), msgStatus: SENDING },
  { ...onItsWay({ isFailed: true }), body: video(5), msgStatus: SENT_FAILED },
  { body: file(`${longName}.pdf`) },
  { ...onItsWay(working), body: file("backup.zip"), msgStatus: SENDING },
  { ...onItsWay({ isPause: true }), body: file("backup.zip"), msgStatus: SENDING },
  { ...onItsWay({ isFailed: true }), body: file("backup.zip"), msgStatus: SENT_FAILED },
];
