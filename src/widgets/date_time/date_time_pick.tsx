import { useRef, useState } from "react";
import { flushSync } from "react-dom";
import { serverNowMs } from "~/base/clock";
import { useTranslation } from "~/common/useTranslation";
import { TextField } from "~/widgets/field/TextField";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import { DialogButtons, DialogFrame } from "~/widgets/lm_dialog/DialogFrame";
import styles from "./date_time_pick.module.css";

interface DateTimeOptions {
  readonly title: string;
  /** Whether the moment has to be over or still to come when the member confirms it. */
  readonly tense: "past" | "future";
  readonly lastDay?: Date;
}

const MINUTE_MS = 60_000;

/** Lets the member choose a day and a time, beginning with the nearest; `undefined` when they left. */
export function dateTimePick(options: DateTimeOptions): Promise<Date | undefined> {
  return showAppDialog<Date>((close) => <DateTimeDialog {...options} onAnswer={close} />);
}

interface DateTimeDialogProps extends DateTimeOptions {
  readonly onAnswer: (moment?: Date) => void;
}

/** Its fields open the device's own calendar and clock. */
function DateTimeDialog({ title, tense, lastDay, onAnswer }: DateTimeDialogProps) {
  const { t } = useTranslation("widgets.date_time_dialog");
  const nearest = () => partsOf(serverNowMs() + (tense === "future" ? MINUTE_MS : 0));
  const [limit, setLimit] = useState(nearest);
  const [[day, time], setMoment] = useState(limit);
  const form = useRef<HTMLFormElement>(null);
  const [limitDay, limitTime] = limit;
  const [dayLimit, timeLimit] =
    tense === "future"
      ? [{ min: limitDay, max: lastDay ? partsOf(lastDay)[0] : "9999-12-31" }, { min: limitTime }]
      : [{ max: limitDay }, { max: limitTime }];
  const confirm = () => {
    flushSync(() => setLimit(nearest())); // the dialog may have lain open for a while
    // The device says what is missing or can't be.
    if (form.current?.reportValidity()) onAnswer(new Date(`${day}T${time}`));
  };
  const buttons = [
    { label: t("common.cancel", "取消"), tone: "quiet", onTap: () => onAnswer() },
    { label: t("common.confirm", "确定"), tone: "primary", onTap: confirm },
  ] as const;
  return (
    <DialogFrame title={title} buttons={<DialogButtons buttons={buttons} />}>
      <form ref={form} className={styles.fields}>
        <TextField
          type="date"
          required
          {...dayLimit}
          value={day}
          placeholder={t("day", "日期")}
          onChanged={(changed) => setMoment([changed, time])}
        />
        <TextField
          type="time"
          required
          {...(day === limitDay && timeLimit)}
          value={time}
          placeholder={t("time", "时间")}
          onChanged={(changed) => setMoment([day, changed])}
        />
      </form>
    </DialogFrame>
  );
}

/** "2026-03-01" and "08:05", as it is here. */
function partsOf(at: Date | number): readonly [day: string, time: string] {
  const moment = new Date(at);
  const two = (value: number) => String(value).padStart(2, "0");
  return [
    `${moment.getFullYear()}-${two(moment.getMonth() + 1)}-${two(moment.getDate())}`,
    `${two(moment.getHours())}:${two(moment.getMinutes())}`,
  ];
}
