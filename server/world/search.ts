import type { Member } from "./member";

/** A name with the searched text marked; nothing when it doesn't occur. */
export function highlight(text: string, search: string) {
  const begin = text.toLowerCase().indexOf(search.toLowerCase());
  if (begin < 0) return undefined;
  const position = { begin: BigInt(begin), length: BigInt(search.length) };
  return { text, positionList: search ? [position] : [] };
}

/** The members whose name holds the text, with it marked. */
export function searchMembers(members: readonly Member[], search: string) {
  return members.flatMap((user) => {
    const highlightText = highlight(user.base.userName, search);
    return highlightText ? [{ user, highlightText }] : [];
  });
}
