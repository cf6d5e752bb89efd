/** The number that is closest to the wanted one between the two. */
export function within(wanted: number, least: number, most: number): number {
  return Math.max(least, Math.min(wanted, most));
}
