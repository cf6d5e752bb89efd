/** Of the text on a group's picture. A character that isn't ASCII counts for two, and an emoji for four or more. */
const MOST_WEIGHT = 8;
const LINE_WEIGHT = 4;

const graphemes = new Intl.Segmenter();

/** As much of the text as fits on a picture. */
export function avatarTextCut(text: string): string {
  let weight = 0;
  let cut = "";
  for (const { segment } of graphemes.segment(text)) {
    weight += weightOf(segment);
    if (weight > MOST_WEIGHT) break;
    cut += segment;
  }
  return cut;
}

export function splitAvatarTextLines(text: string): string[] {
  const lines: string[] = [];
  let line = "";
  let weight = 0;
  for (const { segment } of graphemes.segment(text)) {
    if (line && weight + weightOf(segment) > LINE_WEIGHT) {
      lines.push(line);
      line = segment;
      weight = 0; // the first character of a further line costs nothing
    } else {
      line += segment;
      weight += weightOf(segment);
    }
  }
  return line ? [...lines, line] : lines;
}

function weightOf(character: string): number {
  let weight = 0;
  for (let at = 0; at < character.length; at++) weight += character.charCodeAt(at) > 127 ? 2 : 1;
  return weight;
}
