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

export function monthBefore(month: number, count: number): number {
  const number = Math.floor(month / 100) * 12 + (month % 100) - 1 - count;
  return Math.floor(number / 12) * 100 + (number % 12) + 1;
}

/** From the latest back to the earliest, with both of them. */
export function monthsBack(latest: number, earliest: number): number[] {
  const months: number[] = [];
  for (let month = latest; month >= earliest; month = monthBefore(month, 1)) months.push(month);
  return months;
}

export function daysOf(month: number): number[] {
  const count = new Date(Math.floor(month / 100), month % 100, 0).getDate();
  return Array.from({ length: count }, (_, index) => month * 100 + index + 1);
}
