/*
 * Times how long bob waits from accepting a call to ann's first picture, over several rounds, and
 * yields the median beside a floor. The figure comes from the app's own calls. The floor comes
 * from a bare RTCPeerConnection on either page, with a relay passing descriptions and candidates
 * between them. openPeer prepares a page and leaves barePeer there as a global, which later lab
 * calls use to accept and to close.
 */
import { begin } from "../e2e/member";
import { type Bench, type Figure, median } from "./tools/bench";
import { startRelay } from "./tools/relay";

const rounds = 7;

/** From accepting a call to the caller's first picture, beside two pages that are connected with each other. */
export default async function* calls(bench: Bench): AsyncIterable<Figure> {
  const server = await bench.server();
  const ann = await bench.phone({ server });
  const bob = await bench.phone({ owner: "bob", server });
  await Promise.all([begin(ann), begin(bob)]);
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    await ann.lab(({ calls }, userId) => calls.call(userId), bob.userId);
    // Not awaited yet: ann connects once bob has accepted, which the next line sets off, so
    // waiting here would block the round.
    const speaking = ann.lab(({ calls }) => calls.connected().then(calls.speak));
    times.push(await bob.lab(({ calls }) => calls.acceptedToPictureMs()));
    await speaking;
    await ann.lab(({ calls }) => calls.hangUp());
    await bob.lab(({ calls }) => calls.idle());
  }

  const relay = await startRelay();
  const floors: number[] = [];
  for (let round = 0; round < rounds; round++) {
    // Ann's peer has to be listening before bob accepts, because accept sends the offer at once
    // and ann answers it from her message handler.
    await ann.lab(openPeer, { url: relay.url, isCaller: true });
    await bob.lab(openPeer, { url: relay.url, isCaller: false });
    floors.push(await bob.lab(() => barePeer.accept()));
    for (const phone of [ann, bob]) await phone.lab(() => barePeer.close());
  }
  relay.end();
  const name = "from accepting a call to the first picture";
  yield { name, value: median(times), floor: median(floors), unit: "ms" };
}

declare global {
  var barePeer: { accept(): Promise<number>; close(): void };
}

async function openPeer(_: unknown, { url, isCaller }: { url: string; isCaller: boolean }) {
  const connection = new RTCPeerConnection();
  const video = document.body.appendChild(document.createElement("video"));
  Object.assign(video, { autoplay: true, muted: true });
  // A track that comes without a stream gives null, which srcObject takes, unlike undefined.
  connection.ontrack = ({ streams: [stream = null] }) => {
    video.srcObject = stream;
  };

  const socket = new WebSocket(url);
  // Tagged with the side it comes from, since the relay hands messages back to their sender too;
  // the handler below drops those.
  const say = (message: object) => socket.send(JSON.stringify({ isCaller, ...message }));
  const describe = async () => {
    const stream = await navigator.mediaDevices.getUserMedia({ video: true, audio: true });
    for (const track of stream.getTracks()) connection.addTrack(track, stream);
    // Without an argument this makes an offer on a fresh connection and an answer once a remote
    // offer is set, so describe serves both sides.
    await connection.setLocalDescription();
    say({ description: connection.localDescription });
  };
  connection.onicecandidate = ({ candidate }) => candidate && say({ candidate });
  socket.onmessage = async ({ data }) => {
    const { description, candidate, ...message } = JSON.parse(data);
    if (message.isCaller === isCaller) return;
    // The connection queues both operations, so a candidate that arrives while the description is
    // still being set waits its turn.
    if (candidate) await connection.addIceCandidate(candidate);
    if (description) await connection.setRemoteDescription(description);
    if (description?.type === "offer") await describe();
  };
  // Sending on a socket that is still connecting throws.
  await new Promise((resolve) => socket.addEventListener("open", resolve));

  globalThis.barePeer = {
    async accept() {
      const begin = performance.now();
      await describe();
      await new Promise((resolve) => video.requestVideoFrameCallback(resolve));
      return performance.now() - begin;
    },
    close() {
      // Closing the connection does not stop the camera and microphone, so their tracks are
      // stopped one by one.
      for (const { track } of connection.getSenders()) track?.stop();
      connection.close();
      socket.close();
      video.remove();
    },
  };
}
