import { useRef, useState } from "react";
import { useTranslation } from "~/common/useTranslation";
import { TextField } from "~/widgets/field/TextField";
import { showAppDialog } from "~/widgets/lm_dialog/app_dialog";
import { DialogButtons, DialogFrame } from "~/widgets/lm_dialog/DialogFrame";
import styles from "./date_time_pick.module.css";

interface DateTimeOptions {
  readonly title: string;
  /** Days before it can't be chosen. */
  readonly firstDay?: Date;
  readonly lastDay?: Date;
}

/** Lets the member choose a day and a time, beginning with now; `undefined` when they left. */
export function dateTimePick(options: DateTimeOptions): Promise<Date | undefined> {
  return showAppDialog<Date>((close) => <DateTimeDialog {...options} onAnswer={close} />);
}

interface DateTimeDialogProps extends DateTimeOptions {
  readonly onAnswer: (moment?: Date) => void;
}

/** Its fields open the device's own calendar and clock. */
function DateTimeDialog({ title, firstDay, lastDay, onAnswer }: DateTimeDialogProps) {
  const { t } = useTranslation("widgets.date_time_dialog");
  const [[day, time], setMoment] = useState(() => partsOf(new Date()));
  const form = useRef<HTMLFormElement>(null);
  const confirm = () => {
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
          min={firstDay && partsOf(firstDay)[0]}
          max={lastDay ? partsOf(lastDay)[0] : "9999-12-31"}
          value={day}
          placeholder={t("day", "日期")}
          onChanged={(changed) => setMoment([changed, time])}
        />
        <TextField
          type="time"
          required
          value={time}
          placeholder={t("time", "时间")}
          onChanged={(changed) => setMoment([day, changed])}
        />
      </form>
    </DialogFrame>
  );
}

/** "2026-03-01" and "08:05", as it is here. */
function partsOf(moment: Date): readonly [day: string, time: string] {
  const two = (value: number) => String(value).padStart(2, "0");
  return [
    `${moment.getFullYear()}-${two(moment.getMonth() + 1)}-${two(moment.getDate())}`,
    `${two(moment.getHours())}:${two(moment.getMinutes())}`,
  ];
}
