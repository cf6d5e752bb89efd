/** Warnings that come again until their reason is gone. Each gives the function that ends it. */
import { clientVersion } from "~/api";
import { serverNowMs } from "~/base/clock";
import { translator } from "~/base/text";
import { formatTimestamp } from "~/base/time_format";
import { getSettings } from "~/store/me/settings";
import { currentState } from "~/store/store";
import { showInfoDialog } from "~/widgets/lm_dialog/app_dialog";

const t = translator("pages.layout");
const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;

/** The server gets on with other versions than this one. */
export function compatibilityWarn(compatible: string): () => void {
  return warnEvery(DAY_MS, () =>
    showInfoDialog(
      t("compatible_warning.title", "不兼容提醒"),
      t(
        "compatible_warning.content",
        "当前服务端兼容的客户端版本为 {{compatible}}，您的客户端版本为 {{version}}，若想正常使用，请更新客户端至相应版本，否则部分功能可能无法正常运行。",
        { variables: { compatible, version: clientVersion } },
      ),
    ),
  );
}

/** Looks whether the clocks of device and server are more than a day apart. */
export function clockWarn(): () => void {
  return warnEvery(HOUR_MS, async () => {
    const [serverTime, clientTime] = [serverNowMs(), Date.now()];
    if (Math.abs(serverTime - clientTime) <= DAY_MS) return;
    const twelveHour = !getSettings(currentState()).enableTime24hFormat;
    await showInfoDialog(
      t("time_warning.title", "温馨提醒"),
      t(
        "time_warning.content",
        "服务器时间：{{serverTime}}\n本设备时间：{{clientTime}}\n\n1、本设备时间或服务器时间可能未校准；\n2、请保持高度警惕，切勿轻信涉及证券、加密货币、基金、期货、博彩等不明来源及虚假活动请求，以免陷入诈骗陷阱。",
        {
          variables: {
            serverTime: formatTimestamp(serverTime, { twelveHour }).full,
            clientTime: formatTimestamp(clientTime, { twelveHour }).full,
          },
        },
      ),
    );
  });
}

/** Warns now and again after each `intervalMs`, but never while the warning before is still open. */
function warnEvery(intervalMs: number, warn: () => Promise<unknown>): () => void {
  let isOpen = false;
  const run = async () => {
    if (isOpen) return;
    isOpen = true;
    await warn();
    isOpen = false;
  };
  void run();
  const timer = setInterval(run, intervalMs);
  return () => clearInterval(timer);
}
