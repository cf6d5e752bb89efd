/** How a card looks, by the names that its sender gives. What is new to us gets a plain look. */

const colors: readonly string[] = ["red", "blue", "yellow", "orange", "purple", "green", "gray"];

/** Of the title and of the ground on which it stands. */
export function cardTagColors(template: string) {
  const name = template === "grey" ? "gray" : colors.includes(template) ? template : "red";
  return {
    color: `var(--lm-color-tag-${name}-text)`,
    background: `var(--lm-color-tag-${name}-bg)`,
  };
}

type CardButtonKind = "outline" | "text" | "primary" | "secondary";

const buttonKinds = new Map<string, CardButtonKind>([
  ["", "outline"],
  ["_text", "text"],
  ["_filled", "primary"],
]);

/** "primary" is only an outline; "danger_filled" is the loudest. */
export function cardButtonStyleOf(template: string) {
  const [, color, form = ""] = /^(primary|danger)(.*)$/.exec(template) ?? [];
  const kind = color && buttonKinds.get(form);
  return { kind: kind || "secondary", isDanger: Boolean(kind) && color === "danger" } as const;
}

/** Along each row of buttons, as a value of `justify-content`. */
export function cardButtonAlignment(buttonAlign: string): string {
  if (["end", "right", "flex-end"].includes(buttonAlign)) return "end";
  const asWritten = ["center", "space-between", "space-around", "space-evenly"];
  return asWritten.includes(buttonAlign) ? buttonAlign : "start";
}
