/** What people send besides words. `npm run landscapes` makes the pictures and the video. */
import { readFileSync } from "node:fs";
import * as dto from "~/dto";
import type { World } from "../world/world";

/**
 * What pictures.json holds for a picture: its measures in pixels and a small preview in base64.
 */
interface Size {
  readonly width: number;
  readonly height: number;
  readonly thumbnail: string;
}

/** From the project's folder: benchmarks run a built copy of this file from somewhere else. */
const read = (name: string) => readFileSync(`server/demo/media/${name}`);
/**
 * Loaded once on import, so a missing pictures.json already fails there and not at the first
 * picture.
 */
const sizes: Readonly<Record<string, Size>> = JSON.parse(read("pictures.json").toString());

/**
 * Gives the plain bytes and adds nothing to a world's files, unlike photo.
 */
export function readPicture(name: string) {
  const { width, height } = sizes[name] as Size;
  return { bytes: read(`${name}.jpeg`), width, height };
}

/**
 * The name needs both an entry in pictures.json and a .jpeg beside it; without the entry, taking
 * it apart throws.
 */
export function photo(world: World, name: string): dto.FileImage {
  const { width, height, thumbnail } = sizes[name] as Size;
  return dto.make(dto.FileImageSchema, {
    image: world.files.add(`${name}.jpeg`, "image/jpeg", read(`${name}.jpeg`)),
    imageWidth: BigInt(width),
    imageHeight: BigInt(height),
    imageThumbBytes: Buffer.from(thumbnail, "base64"),
    imageThumbMime: "image/jpeg",
  });
}

/**
 * Needs a still picture of the same name, which serves as the preview and also lends its measures.
 * The duration is taken from the caller and not read from the file.
 */
export function video(world: World, name: string, seconds: number): dto.FileVideo {
  const videoPreview = photo(world, name);
  return dto.make(dto.FileVideoSchema, {
    video: world.files.add(`${name}.mp4`, "video/mp4", read(`${name}.mp4`)),
    videoWidth: videoPreview.imageWidth,
    videoHeight: videoPreview.imageHeight,
    videoDuration: seconds,
    videoPreview,
  });
}

const samplesPerSecond = 8000;

/** Someone hums. */
export function voiceClip(world: World, seconds: number): dto.FileAudio {
  return sound(world, "hum.wav", seconds, (time) => {
    // Each note lasts half a second, so the tune repeats after four. At 1.2 seconds the index is
    // 2, which gives 7 semitones.
    const note = [0, 4, 7, 4, 5, 2, 4, 0][Math.floor(time * 2) % 8] ?? 0;
    // Rises from 0 to 1 and falls back within each note, so the pitch changes in silence and
    // doesn't click.
    const swell = Math.sin(Math.PI * ((time * 2) % 1)) ** 0.5;
    // Twelve semitones double the 165 Hz: note 7 sounds at about 247 Hz.
    const pitch = 2 * Math.PI * 165 * 2 ** (note / 12) * time;
    // The three parts add up to at most 47, well inside the range that sound allows.
    return swell * (30 * Math.sin(pitch) + 12 * Math.sin(2 * pitch) + 5 * Math.sin(3 * pitch));
  });
}

/** A phone rings softly, and pauses. */
export function ringTone(world: World): dto.FileAudio {
  return sound(world, "ring.wav", 3, (time) => {
    // Every 0.2 seconds the next of four pitches is taken: at 0.5 seconds the index is 2, so 1175
    // Hz.
    const [pitch = 0] = [784, 988, 1175, 988].slice(Math.floor(time / 0.2) % 4);
    // Each note dies away before the next. After 1.6 seconds, which is two rounds of four notes,
    // the rest of the clip is silent.
    const fade = time < 1.6 ? (1 - (time % 0.2) / 0.2) ** 2 : 0;
    return 60 * fade * Math.sin(2 * Math.PI * pitch * time);
  });
}

/** `wave` gives each moment a height between -127 and 127. */
function sound(world: World, name: string, seconds: number, wave: (time: number) => number) {
  // Samples of one byte are unsigned in WAV, with silence at 128. A Uint8Array wraps instead of
  // clamping, so a wave of 128 would turn into 0 and crackle.
  const samples = Uint8Array.from(
    { length: seconds * samplesPerSecond },
    (_, index) => 128 + wave(index / samplesPerSecond),
  );
  const audio = world.files.add(name, "audio/wav", wavOf(samples));
  return dto.make(dto.FileAudioSchema, { audio, audioDuration: seconds });
}

/** Of samples with one byte each. */
function wavOf(samples: Uint8Array): Buffer {
  const header = Buffer.alloc(44);
  header.write("RIFF", 0);
  // Counts everything after the first eight bytes: 8000 samples give 8036 here and 8000 in the
  // data length at offset 40.
  header.writeUInt32LE(36 + samples.length, 4);
  header.write("WAVEfmt ", 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20); // not compressed
  header.writeUInt16LE(1, 22); // one channel
  header.writeUInt32LE(samplesPerSecond, 24);
  // Bytes per second, equal to the sample rate only because a sample is one byte on one channel.
  // Wider samples or more channels would change this and the two fields after it.
  header.writeUInt32LE(samplesPerSecond, 28);
  header.writeUInt16LE(1, 32);
  header.writeUInt16LE(8, 34);
  header.write("data", 36);
  header.writeUInt32LE(samples.length, 40);
  return Buffer.concat([header, samples]);
}
