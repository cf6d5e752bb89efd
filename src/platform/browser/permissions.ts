import type { Platform } from "~/platform/platform";

export const browserPermissions: Pick<Platform, "permissionState" | "permissionRequest"> = {
  async permissionState(permission) {
    if (permission === "notifications") {
      const { permission: state = "denied" } = window.Notification ?? {}; // some browsers have none
      return state === "default" ? "prompt" : state;
    }
    try {
      return (await navigator.permissions.query({ name: permission })).state;
    } catch {
      return "prompt"; // some browsers tell only when they are asked for the device itself
    }
  },

  async permissionRequest(permissions) {
    if (permissions.includes("notifications")) {
      const others = permissions.filter((each) => each !== "notifications");
      const isGranted = (await Notification.requestPermission()) === "granted";
      return isGranted && (others.length === 0 || browserPermissions.permissionRequest(others));
    }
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
