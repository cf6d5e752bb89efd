import { nav } from "./nav";
import { translate } from "./text";
import { currentToast, hideLoading, showLoading } from "./toast";

const LOADING_AFTER_MS = 300;

/**
 * Shows the sign of loading for as long as `work` takes, unless that is over in a moment or the member leaves
 * the page or call, or the dialog that waits for it. What would open then is for those who have stayed:
 * `if (nav.topPage !== page) return;`
 */
export async function whileLoading<T>(work: Promise<T>): Promise<T> {
  const { top, screen } = nav;
  const dialog = top?.kind === "dialog" ? top : undefined; // menus and sheets close as their work begins
  const hasLeft = () => nav.screen !== screen || (dialog && !nav.entries.includes(dialog));
  const toldBefore = currentToast();
  const slow = setTimeout(() => {
    const told = currentToast();
    const isNews = told && told !== toldBefore; // nobody could read it in so short a time
    if (!isNews) showLoading(translate("common.loading", "加载中"));
  }, LOADING_AFTER_MS);
  let isWaiting = true;
  const end = () => {
    if (isWaiting) hideLoading(); // later it would be somebody else's
    isWaiting = false;
    clearTimeout(slow);
  };
  const stopListening = nav.listen(() => hasLeft() && end());
  try {
    return await work;
  } finally {
    stopListening();
    end();
  }
}
