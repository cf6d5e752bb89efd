/** Of what is sent as a picture. */
export const maxImageSize = 20 * 1024 * 1024;

/** Requests for less are over soon, and may take any connection. */
export const shortRequestSize = 512 * 1024;

/** How many threads move files, and how much each of them fetches at the same time. */
export const fileWorkerCount = Math.max(16, navigator.hardwareConcurrency - 4);
export const downloadsPerWorker = Math.max(1, Math.floor(50 / fileWorkerCount));
