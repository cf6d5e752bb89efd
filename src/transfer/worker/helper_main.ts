/** The thread of a helper. */
import { doTask, type HelperAnswer, type HelperRequest } from "./helper_work";

addEventListener("message", async ({ data }: MessageEvent<HelperRequest>) => {
  const { id } = data;
  // A failure becomes text here, so each request settles under its own id even when its work
  // fails.
  const answer: HelperAnswer = await doTask(data).then(
    (result) => ({ id, result }),
    (error) => ({ id, failure: String(error) }),
  );
  postMessage(answer);
});
