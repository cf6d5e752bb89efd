/** The thread in which sound and pictures are encrypted for the others in a call. */
import "livekit-client/e2ee-worker";
