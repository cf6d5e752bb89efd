import { isInputMethodKey } from "~/base/input_method";
import type { NavStack } from "~/base/nav";

/**
 * The browser's back button takes a step in its history, so the history gets as many steps as there
 * are entries to close. With only the first page open back leaves the app, as it does on phones. On a
 * keyboard Escape is the same key, but never leaves the app.
 */
export function backKeyConnect(nav: NavStack): void {
  const stepOf = (state: { step?: number } | null) => state?.step ?? 0;
  let step = stepOf(history.state); // a reload keeps the history of the run before
  let lastStep = step;
  let travelling = false;

  const follow = () => {
    const wanted = nav.entries.length - 1;
    if (travelling || wanted < 0 || wanted === step) return;

    const nearest = Math.min(wanted, lastStep);
    if (nearest !== step) {
      // Takes its time; until `popstate` tells that it is done, a new step would be lost.
      travelling = true;
      travel(nearest - step);
      return;
    }
    while (step < wanted) history.pushState({ step: ++step }, "");
    lastStep = step;
  };

  addEventListener("popstate", ({ state }) => {
    const pressedBack = !travelling && stepOf(state) < step;
    step = stepOf(state);
    travelling = false;
    if (pressedBack) nav.back();
    follow(); // when the top entry stays all the same, this takes the step again
  });
  addEventListener("keydown", (event) => {
    if (event.key !== "Escape" || event.repeat || isInputMethodKey(event)) return;
    if (!isHintOpen()) nav.back(); // the browser itself closes an open hint
  });
  nav.listen(follow);
  follow();
}

function isHintOpen(): boolean {
  if (!("popover" in HTMLElement.prototype)) return false; // older browsers have none
  return document.querySelector(":popover-open") !== null;
}

/** Over steps of ours only. Links that were followed in a web page inside the app have left theirs between. */
function travel(steps: number): void {
  const { navigation } = window as Partial<Pick<Window, "navigation">>; // older browsers have none
  const index = navigation?.currentEntry?.index ?? 0;
  const target = navigation?.entries()[index + steps];
  if (target) navigation?.traverseTo(target.key);
  else history.go(steps);
}
