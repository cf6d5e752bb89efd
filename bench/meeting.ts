/*
 * Compares the late frames of a meeting with those of a bare grid that plays the same video
 * tracks. Ann calls one person and invites another, and each of the three publishes two tracks,
 * which makes six. The bare grid is measured first, as the floor; then it is removed and the app's
 * screens are shown. Both measurements run on ann's page for ten seconds each, with the same
 * limit.
 */
import { setTimeout as delay } from "node:timers/promises";
import type { Lab } from "../e2e/lab/main";
import { begin } from "../e2e/member";
import type { Phone } from "../e2e/phone";
import type { Bench, Figure } from "./tools/bench";
import { lateFramesDuring } from "./tools/late_frames";

/** A room in which six pictures move, beside a bare page that shows the same six. */
export default async function* meeting(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const ann = await bench.phone({ server });
  const others = [
    await bench.phone({ owner: "bob", server }),
    await bench.phone({ owner: "cat", server }),
  ];
  for (const phone of [ann, ...others]) await begin(phone);
  await ann.lab(({ calls }, userId) => calls.call(userId), others[0]?.userId ?? "");
  await others[0]?.lab(({ calls }) => calls.answer({ isAccepted: true }));
  await ann.lab(
    ({ actions, store }, userIdList) =>
      store.perform(new actions.RtcRoomMemberInviteAction({ userIdList })),
    [others[1]?.userId ?? ""],
  );
  await others[1]?.lab(({ calls }) => calls.answer({ isAccepted: true }));
  for (const phone of [ann, ...others]) await showTwoPictures(phone);

  // The browser draws no more often than cameras give pictures, which is every 33 ms.
  const late = () => lateFramesDuring(ann.page, () => delay(10_000), 50);
  await ann.lab(showBare);
  // Frames lost while the videos are set up should not count, so the measurement starts three
  // seconds later, here and for the app below.
  await delay(3000);
  const floor = await late();
  // Left in place, the bare videos would go on playing beside the app's and add their cost to its
  // figure.
  await ann.page.evaluate(() => document.querySelector("#bare")?.remove());
  await ann.lab(async ({ screens }) => void (await screens.show()));
  await delay(3000);
  const value = await late();
  yield { name: "frames over 50 ms with six moving tiles", value, floor, unit: "%" };
}

/** That of the camera, and the same as a screen. */
async function showTwoPictures(phone: Phone): Promise<void> {
  await phone.lab(async ({ calls, store }) => {
    await calls.speak();
    const { room } = store.currentState().uiMeetingPage.livekitRoomState ?? {};
    // The first video publication is taken for the camera, so this has to run before the second
    // one is published.
    const [camera] = room?.localParticipant.videoTrackPublications.values() ?? [];
    // A clone has constraints of its own, so the smaller size below leaves the camera's track as
    // it was.
    const track = camera?.track?.mediaStreamTrack.clone();
    if (!room || !track) throw new Error("there is no camera");
    await track.applyConstraints({ width: 640, height: 480 }); // six large ones are too much for any machine
    // An imported enum would not exist in a function that runs in the page. The plain string is
    // cast instead, to a type read off the publication.
    type Source = NonNullable<typeof camera>["source"];
    await room.localParticipant.publishTrack(track, { source: "screen_share" as Source });
  });
}

async function showBare({ store }: Lab): Promise<void> {
  const { participants = [] } = store.currentState().uiMeetingPage.livekitRoomState ?? {};
  const bare = Object.assign(document.createElement("div"), { id: "bare" });
  Object.assign(bare.style, { display: "grid", gridTemplateColumns: "1fr 1fr" });
  document.body.append(bare);
  // One video for each publication of each participant: three people with two each give six.
  for (const { track } of participants.flatMap((one) => [...one.videoTrackPublications.values()])) {
    const video = bare.appendChild(document.createElement("video"));
    Object.assign(video.style, { width: "100%", aspectRatio: "1", objectFit: "cover" });
    track?.attach(video);
  }
  // With fewer pictures the floor would be measured under a lighter load than the figure beside
  // it, so the benchmark stops instead.
  if (bare.childElementCount !== 6) throw new Error(`there are ${bare.childElementCount} pictures`);
}
