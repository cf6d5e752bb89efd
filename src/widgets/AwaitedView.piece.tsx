/*
 * Shows the waiting rows as they stay, then a name that loads through an action and fails every
 * other time, so that its retry can be tried.
 */
import { delayMs } from "~/base/delay";
import { Refusal } from "~/base/refusal";
import { useLoaded } from "~/common/useLoaded";
import { room } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { action } from "~/store/event_bus";
import { registerReducer } from "~/store/store";
import { AwaitedView } from "./AwaitedView";

class NameLoadAction extends action<object, string>() {}

/** Fails at first. */
let isBroken = true;
registerReducer(NameLoadAction, async () => {
  await delayMs(500);
  // Flipped before it is checked: the first load makes it false and throws, the retry makes it
  // true and returns.
  isBroken = !isBroken;
  if (!isBroken) throw new Refusal(longName);
  return "是他";
});

function Name() {
  const { value, failure } = useLoaded({ load: () => new NameLoadAction() }, []);
  return value ?? <AwaitedView failure={failure} />;
}

export const piece = (
  <>
    {room(<AwaitedView />)}
    {room(<Name />)}
  </>
);
