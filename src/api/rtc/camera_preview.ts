/** What my camera shows before I am in a room. It comes with the media client. */
import { createLocalVideoTrack } from "livekit-client";

export const cameraPreview = () => createLocalVideoTrack();
