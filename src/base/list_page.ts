/** How many rows are asked for at a time. */
export const listPageSize = 30n;

/** A part of a list that is too long to come at once. */
export interface ListPage<Item> {
  /** All that came, or the next page would begin too early. */
  readonly items: readonly Item[];
  readonly hasMore: boolean;
  /** Where the next page begins, for lists that don't go by the number of rows before it. */
  readonly next?: bigint;
}
