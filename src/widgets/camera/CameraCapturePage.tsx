/*
 * Switches between two views by whether a file is held. While the preview stands, the camera view
 * is unmounted, which also closes its camera; going back clears the file and opens a camera anew.
 */
import { useState } from "react";
import { platform } from "~/platform";
import { CameraView } from "./CameraView";
import { CapturePreview } from "./CapturePreview";

interface CameraCapturePageProps {
  readonly withRecording: boolean;
  readonly answer: (captured: File) => void;
}

/** First the camera, then what was taken. Only what the member confirms is kept. */
export function CameraCapturePage({ withRecording, answer }: CameraCapturePageProps) {
  const [captured, setCaptured] = useState<File>();
  if (!captured) return <CameraView withRecording={withRecording} onCapture={setCaptured} />;
  const confirm = async () => {
    // The answer waits for the photo library: if adding fails, `answer` isn't called.
    await platform.photoLibrary.add(captured, "camera");
    answer(captured);
  };
  return (
    <CapturePreview file={captured} onBack={() => setCaptured(undefined)} onConfirm={confirm} />
  );
}
