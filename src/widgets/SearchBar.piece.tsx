/*
 * Starts empty and hands each change of the text back to the field.
 */
import { row } from "~/gallery/arrange";
import { Kept } from "~/gallery/Kept";
import { SearchBar } from "./SearchBar";

export const piece = row(
  <Kept initial="">
    {(text, keep) => <SearchBar value={text} placeholder="搜索" onChanged={keep} />}
  </Kept>,
);
