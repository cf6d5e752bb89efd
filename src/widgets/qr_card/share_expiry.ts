/*
 * Lets a page choose how long a link lasts, and gives it the time of expiry and a text that says
 * so. The choice held in state decides both: it becomes a time by the server's clock, and that
 * time becomes the date in the text. What is picked in the sheet replaces the choice.
 */
import { useMemo, useState } from "react";
import { serverNowMs } from "~/base/clock";
import { translator } from "~/base/text";
import { formatTimestamp } from "~/base/time_format";
import { showActionSheet } from "~/common/sheet/action_sheet";

const DAY_MS = 24 * 60 * 60 * 1000;

type ShareExpiry = "7d" | "30d" | "1y" | "permanent";

const t = translator("pages.chat.chat_more.group_setting.chat_group_qrcode");

const days: Readonly<Record<ShareExpiry, number>> = { "7d": 7, "30d": 30, "1y": 365, permanent: 0 };

/** How long the link of a page lets others in: a week, until the member chooses otherwise. */
export function useShareExpiry() {
  const [expiry, setExpiry] = useState<ShareExpiry>("7d");
  // Reads the clock once for each change of choice, so other renders don't push the time forward.
  const expiresAt = useMemo(() => expiresAtMs(expiry), [expiry]);
  return {
    expiresAt,
    text: expiryText(expiry, expiresAt),
    // When the sheet's promise gives undefined, the expiry stays as it is.
    change: async () => setExpiry((await expiryChoose()) ?? expiry),
  };
}

/** In the time of the server; 0 for one that never ends. */
function expiresAtMs(expiry: ShareExpiry): bigint {
  // For "7d" this adds 604,800,000 ms to the server's now. BigInt throws on a fraction, so the sum
  // must be whole.
  return expiry === "permanent" ? 0n : BigInt(serverNowMs() + days[expiry] * DAY_MS);
}

/** "七天内（2026年1月1日前）有效" */
function expiryText(expiry: ShareExpiry, expiresAt: bigint): string {
  const dateContent = formatTimestamp(expiresAt, { dateOnly: true, twelveHour: false }).short;
  const variables = { dateContent };
  switch (expiry) {
    case "7d":
      return t("expires_at_text.7d", "七天内（{{dateContent}}前）有效", { variables });
    case "30d":
      return t("expires_at_text.1m", "一个月内（{{dateContent}}前）有效", { variables });
    case "1y":
      return t("expires_at_text.1y", "一年内（{{dateContent}}前）有效", { variables });
    case "permanent":
      return t("expires_at_text.permanent", "永久有效");
  }
}

function expiryChoose(): Promise<ShareExpiry | undefined> {
  const entry = (label: string, expiry: ShareExpiry) => ({ label, onTap: () => expiry });
  return showActionSheet([
    entry(t("expires_at.7d", "7天内有效"), "7d"),
    entry(t("expires_at.30d", "30天内有效"), "30d"),
    entry(t("expires_at.1y", "1年内有效"), "1y"),
    entry(t("expires_at.permanent", "永久有效"), "permanent"),
  ]);
}
