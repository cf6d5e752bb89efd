/*
 * Lists the device's cameras and opens one as a live view with its controls. Photos are drawn from
 * the view, while recordings take the stream itself. Both depend on the one stream that open
 * obtains, and close ends it for all of them.
 */
import { newClientId } from "~/base/id";
import type { Camera, CameraDirection, Cameras } from "~/platform/camera";

/** Cameras can do more than the library of types knows. */
interface Abilities extends MediaTrackCapabilities {
  readonly torch?: boolean;
  readonly pointsOfInterest?: unknown;
  readonly zoom?: { readonly min: number; readonly max: number };
}

const JPEG_QUALITY = 0.95;

export const browserCameras: Cameras = {
  async list() {
    const devices = await navigator.mediaDevices.enumerateDevices();
    // The sort is stable: back cameras come first, and the rest keep the browser's order.
    return devices
      .filter(({ kind }) => kind === "videoinput")
      .map(({ deviceId: id, label }) => ({ id, direction: directionOf(label) }))
      .toSorted((a, b) => Number(b.direction === "back") - Number(a.direction === "back"));
  },

  async open(camera, { withSound }) {
    const size = { width: { ideal: 3840 }, height: { ideal: 2160 } };
    // With "exact" the request fails if that camera is gone, instead of opening another. The
    // facing mode is only a preference, so a computer's single camera will do.
    const which = camera ? { deviceId: { exact: camera.id } } : { facingMode: "environment" };
    const stream = await navigator.mediaDevices.getUserMedia({
      video: { ...size, ...which },
      audio: withSound,
    });
    return cameraOf(stream);
  },
};

/**
 * Browsers leave labels empty until the camera has been permitted, and an empty label counts as
 * "external".
 */
function directionOf(label: string): CameraDirection {
  if (/back|rear|environment/i.test(label)) return "back";
  return /front|user|face/i.test(label) ? "front" : "external";
}

async function cameraOf(stream: MediaStream): Promise<Camera> {
  const [track] = stream.getVideoTracks();
  // Some browsers can't tell capabilities; light, focus and zoom are then undefined.
  const abilities = (track?.getCapabilities?.() ?? {}) as Abilities;
  const set = (wish: object) => track?.applyConstraints({ advanced: [wish] }) ?? Promise.resolve();
  const view = document.createElement("video");
  // Muting silences only this view, so the microphone isn't heard back; a recording keeps its
  // sound.
  Object.assign(view, { srcObject: stream, muted: true, playsInline: true });
  await view.play();
  // Zoom is a factor of the smallest value: with a range of 0.5 to 4, factor 2 sets 1 and factor
  // 10 stops at 4.
  const { zoom: range } = abilities;
  return {
    view,
    light: abilities.torch ? (torch) => set({ torch }) : undefined,
    focus: abilities.pointsOfInterest
      ? (x, y) => set({ pointsOfInterest: [{ x, y }], focusMode: "single-shot" })
      : undefined,
    zoom: range && ((factor) => set({ zoom: Math.min(range.min * factor, range.max) })),
    takePhoto: () => photoOf(view),
    record: () => record(stream),
    close() {
      for (const track of stream.getTracks()) track.stop();
      view.srcObject = null;
    },
  };
}

async function photoOf(view: HTMLVideoElement): Promise<File> {
  // Takes the size of the video's frames, not that of the element on the page.
  const canvas = new OffscreenCanvas(view.videoWidth, view.videoHeight);
  canvas.getContext("2d")?.drawImage(view, 0, 0);
  const photo = await canvas.convertToBlob({ type: "image/jpeg", quality: JPEG_QUALITY });
  return new File([photo], `${newClientId()}.jpg`, { type: photo.type });
}

/** What most phones can play comes first. */
const videoTypes = [
  "video/mp4;codecs=avc1.640033,mp4a.40.2",
  "video/mp4;codecs=avc1.640033,opus",
  "video/mp4",
  "video/webm",
];

function record(stream: MediaStream): () => Promise<File> {
  // If none fits, the recorder picks a type itself, so the file's type is read from the recorder
  // later.
  const mimeType = videoTypes.find((type) => MediaRecorder.isTypeSupported(type));
  const recorder = new MediaRecorder(stream, { mimeType, videoBitsPerSecond: 8_000_000 });
  const pieces: Blob[] = [];
  const ended = new Promise<File>((resolve, fail) => {
    recorder.ondataavailable = ({ data }) => pieces.push(data);
    recorder.onstop = () => {
      // "video/mp4;codecs=avc1" becomes the type "video/mp4" and the ending "mp4".
      const [type = ""] = recorder.mimeType.split(";");
      resolve(new File(pieces, `${newClientId()}.${type.split("/")[1]}`, { type }));
    };
    recorder.onerror = () => fail(new Error("the camera stopped recording"));
  });
  recorder.start();
  return () => {
    // The recorder also stops by itself when the tracks end, as after close; the promise still
    // gives the file then.
    if (recorder.state !== "inactive") recorder.stop();
    return ended;
  };
}
