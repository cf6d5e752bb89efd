/** What a page may load and run. The server that a member signs in to may be anywhere. */
const policy = {
  "default-src": "'none'",
  "script-src": "'self' 'wasm-unsafe-eval'",
  "worker-src": "'self'",
  "manifest-src": "'self'",
  "style-src": "'self' 'unsafe-inline'",
  "font-src": "'self'",
  "img-src": "'self' blob: data:",
  "media-src": "'self' blob:",
  "connect-src": "http: https: ws: wss: blob:",
  "frame-src": "http: https:",
  "base-uri": "'none'",
  "form-action": "'none'",
};

/**
 * Puts the policy into every built page. While one works on the app, changes reach the page by scripts
 * that it would forbid.
 * @returns {import("vite").Plugin}
 */
export function contentPolicy() {
  const content = Object.entries(policy)
    .map((entry) => entry.join(" "))
    .join("; ");
  const attrs = { "http-equiv": "Content-Security-Policy", content };
  return {
    name: "content-policy",
    apply: "build",
    transformIndexHtml: () => [{ tag: "meta", attrs, injectTo: "head-prepend" }],
  };
}
