/*
 * Shows strips of 3 and of 60 dots, each with a button that goes one page on.
 */
import { button, row } from "~/gallery/arrange";
import { Kept } from "~/gallery/Kept";
import { PageDots } from "./PageDots";

const dots = (pageCount: number) => (
  <Kept initial={0}>
    {(page, keep) => (
      <>
        <PageDots pageCount={pageCount} currentPage={page} />
        {row(button("next", () => keep((page + 1) % pageCount)))}
      </>
    )}
  </Kept>
);

export const piece = (
  <>
    {dots(3)}
    {dots(60)}
  </>
);
