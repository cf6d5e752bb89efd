/**
 * Days and months as people here count them, as numbers that compare: 20260301 and 202603. The time zone
 * is the device's.
 */

export function dayOf(date: Date): number {
  return date.getFullYear() * 10000 + (date.getMonth() + 1) * 100 + date.getDate();
}

export function monthOf(day: number): number {
  return Math.floor(day / 100);
}

/** Its first moment, or that of a day so many days later. */
export function startOfDay(day: number, daysLater = 0): Date {
  const month = monthOf(day);
  return new Date(Math.floor(month / 100), (month % 100) - 1, (day % 100) + daysLater);
}

/** So many months, back from this one. */
export function monthsBackFrom(month: number, count: number): number[] {
  const number = Math.floor(month / 100) * 12 + (month % 100) - 1;
  return Array.from({ length: count }, (_, back) => {
    const each = number - back;
    return Math.floor(each / 12) * 100 + (each % 12) + 1;
  });
}

export function daysOf(month: number): number[] {
  const count = new Date(Math.floor(month / 100), month % 100, 0).getDate();
  return Array.from({ length: count }, (_, index) => month * 100 + index + 1);
}
