import type { Platform } from "~/platform/platform";

export const browserPermissions: Pick<Platform, "permissionState" | "permissionRequest"> = {
  async permissionState(permission) {
    try {
      return (await navigator.permissions.query({ name: permission })).state;
    } catch {
      return "prompt"; // some browsers tell only when they are asked for the device itself
    }
  },

  async permissionRequest(permissions) {
    try {
      const stream = await navigator.mediaDevices.getUserMedia({
        video: permissions.includes("camera"),
        audio: permissions.includes("microphone"),
      });
      for (const track of stream.getTracks()) track.stop();
      return true;
    } catch (error) {
      // Where there is no such device, or another app has it, whoever wants to use it will say so.
      return !(error instanceof DOMException && error.name === "NotAllowedError");
    }
  },
};
