import type { RequestAddress } from "~/transfer/messages";
import { ServerRefusal } from "./server_refusal";
import { Watch } from "./watch";

/** Sends one chunk. Fails on every answer that isn't a success. */
export async function sendBytes(
  { url, method, header }: RequestAddress,
  content: File,
  signal: AbortSignal,
  /** Hears how much of it has been sent. */
  onSent: (bytes: number) => void,
): Promise<void> {
  const watch = new Watch(signal);
  try {
    await new Promise<void>((resolve, fail) => {
      // Only this old kind of request tells how much has been sent.
      const request = new XMLHttpRequest();
      request.upload.onprogress = ({ loaded }) => {
        // Not before: it may wait long for a connection, of which browsers open few to one server.
        watch.expectMore();
        onSent(loaded);
      };
      request.onload = () =>
        request.status < 400
          ? resolve()
          : fail(new ServerRefusal(`the server answered ${request.status}`));
      request.onerror = () => fail(new Error("the connection was lost"));
      request.onabort = () => fail(new Error("the request was ended"));
      request.open(method.toUpperCase(), url);
      const headers = new Headers({ "Content-Type": "application/octet-stream", ...header });
      for (const [name, value] of headers) request.setRequestHeader(name, value);
      request.send(content);
      watch.signal.addEventListener("abort", () => request.abort());
      if (watch.signal.aborted) request.abort();
    });
  } finally {
    watch.end();
  }
}
